/*
 * Draws a day's slots as a grid of tiles, each with its hours, a state tag and matching colours.
 * SlotGrid works out what a tile needs to know about the selection and the booking limit and
 * passes it down as plain booleans, so that the memoised Tile can skip rendering when nothing
 * about it changed. A press hands the slot back to the parent, which also supplies the selection.
 */
import { memo, type Ref } from 'react';
import { Pressable, StyleSheet, Text, View, type ViewInstance } from 'react-native';
import type { Slot } from '@/api/reservations';
import { withAlpha } from '@/config/color';
import { COLORS, FONTS, RADIUS, SPACING } from '@/config/theme';
import { formatTime } from '@/i18n/format';
import { useTranslation, type Translate } from '@/i18n/text';
import { BADGE_TONES } from '@/kit/Badge';
import { Icon } from '@/kit/Icon';
import { letterRoom } from '@/kit/layout/letters';
import { TileGrid } from '@/kit/layout/TileGrid';
import type { Tone } from '@/kit/values/status';
import { chosenSlots, stateOf, type Selection } from './slots';

/** Fewer with large letters, or the hyphen between two hours would stand on a line of its own. */
function columnsIn(width: number) {
  // Two limits apply and the smaller wins: at width 400 the usual number is 3, but if
  // letterRoom(110) gave 220 for large letters, floor(400 / 220) would leave 1 column. A width of
  // 0 skips the division and gives 2.
  const usual = width >= 560 ? 4 : width >= 400 ? 3 : 2;
  return width ? Math.min(usual, Math.max(1, Math.floor(width / letterRoom(110)))) : usual;
}

/**
 * A state without an entry, such as FULL, has no tone and keeps the plain tile colours.
 */
const TONES: Partial<Record<string, Tone>> = { EVENT: 'info', PARTIAL: 'warning', FREE: 'success' };

function slotTag(slot: Slot, state: string | undefined, isBlocked: boolean, t: Translate<'reservations'>) {
  // The order settles which tag wins: the person's own booking hides the state, and the limit tag
  // is reached only by a slot that is neither an event, partial nor full.
  if (slot.mine) return t('create.slots.myReservation');
  if (state === 'EVENT') return slot.eventTitle || t('create.slots.event');
  if (state === 'PARTIAL') {
    const { spotsUsed: used = 0, capacity } = slot;
    return capacity ? t('create.slots.partialTag', { used, capacity }) : t('create.legend.partial');
  }
  if (state === 'FULL') return t('create.legend.busy');
  return isBlocked ? t('create.slots.limitTag') : t('create.legend.free');
}

interface TileProps {
  ref?: Ref<ViewInstance>;
  slot: Slot;
  selected: boolean;
  /** The slot is free, but the person has reached their limit of bookings. */
  isBlocked: boolean;
  busy: boolean;
  onPress: (slot: Slot) => void;
}

/** Memoised: a tap re-renders only the tiles that it changes. */
const Tile = memo(function Tile({ ref, slot, selected, isBlocked, busy, onPress }: TileProps) {
  const { t } = useTranslation('reservations');
  const state = stateOf(slot);
  // A full slot of the person's own is left out, so it is not locked or struck through and can
  // still be pressed unless the grid is busy.
  const isFull = state === 'FULL' && !slot.mine;
  const disabled = busy || isFull || isBlocked;
  const tone = slot.mine ? 'accent' : TONES[state ?? ''];
  const { base, text } = tone ? BADGE_TONES[tone] : { base: undefined, text: COLORS.textSecondary };
  const tag = selected ? t('create.slots.selectedTag') : slotTag(slot, state, isBlocked, t);
  const [start, end] = [formatTime(slot.startTime), formatTime(slot.endTime)];
  // Selection overrides the colours of the tone; with neither, look is undefined and the base
  // style of the tile shows.
  const look = selected
    ? { borderColor: COLORS.accent, backgroundColor: withAlpha(COLORS.accent, 0.16) }
    : base && { borderColor: base, backgroundColor: withAlpha(base, 0.14) };
  // The person's own slot is not faded, even while busy disables it.
  return (
    <Pressable
      ref={ref}
      role="button"
      aria-label={t('create.slots.a11y', { start, end, state: tag })}
      aria-selected={selected}
      aria-disabled={disabled}
      disabled={disabled}
      onPress={() => onPress(slot)}
      style={({ pressed }) => [styles.tile, look, pressed && styles.pressed, disabled && !slot.mine && styles.disabled]}
    >
      <Text style={[styles.time, isFull && styles.taken]}>{`${start} - ${end}`}</Text>
      <View style={styles.line}>
        {selected && <Icon name="check" size={14} color={COLORS.accent} />}
        {isFull && <Icon name="lock" size={12} color={COLORS.textSecondary} />}
        <Text numberOfLines={2} style={[styles.tag, { color: selected ? COLORS.accentLight : text }]}>
          {tag}
        </Text>
      </View>
    </Pressable>
  );
});

interface Props {
  all: Slot[];
  usable: Slot[];
  selection: Selection | null;
  isAtLimit: boolean;
  busy: boolean;
  firstRef: Ref<ViewInstance>;
  /** Has to be a stable callback, or every tile re-renders. */
  onPress: (slot: Slot) => void;
}

export function SlotGrid({ all, usable, selection, isAtLimit, busy, firstRef, onPress }: Props) {
  // Compares by start time, so the slots in usable need not be the same objects as those in all.
  // Start times also serve as keys and must be unique within the grid.
  const chosen = new Set(chosenSlots(selection, usable).map(({ startTime }) => startTime));
  // The ref goes to the first slot of the selection and moves with it; without a selection no tile
  // gets it. The limit blocks only free slots that are not the person's own, so partial and event
  // slots can still be pressed once it is reached.
  return (
    <TileGrid columns={columnsIn}>
      {all.map((slot) => (
        <Tile
          key={slot.startTime}
          ref={slot.startTime === selection?.first.startTime ? firstRef : undefined}
          slot={slot}
          selected={chosen.has(slot.startTime)}
          isBlocked={isAtLimit && !slot.mine && stateOf(slot) === 'FREE'}
          busy={busy}
          onPress={onPress}
        />
      ))}
    </TileGrid>
  );
}

const styles = StyleSheet.create({
  tile: {
    flexGrow: 1,
    minHeight: 56,
    justifyContent: 'center',
    gap: 2,
    paddingVertical: SPACING.sm,
    paddingHorizontal: SPACING.sm,
    borderRadius: RADIUS.md,
    borderWidth: 1,
    borderColor: COLORS.border,
    backgroundColor: COLORS.surface,
  },
  pressed: { opacity: 0.7 },
  disabled: { opacity: 0.6 },
  time: { fontFamily: FONTS.semiBold, fontSize: 14, color: COLORS.text },
  taken: { textDecorationLine: 'line-through', color: COLORS.textSecondary },
  line: { flexDirection: 'row', alignItems: 'center', gap: SPACING.xs },
  tag: { flexShrink: 1, fontFamily: FONTS.medium, fontSize: 12, lineHeight: 16 },
});

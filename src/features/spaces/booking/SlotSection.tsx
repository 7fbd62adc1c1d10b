/*
 * Shows one day's slots of an area and the notices around them. The loading result decides which
 * one of four things appears: an error with a retry, placeholders, a notice that says why there
 * are no slots, or the grid with its legend. Whether the person's limit is reached is worked out
 * once from the day's data and passed both to the notices and to the grid. What is chosen comes
 * ready-made in `reading`, which feeds the grid and the hint beneath it. No state is kept here:
 * presses go to the grid's `onPress`, and the result comes back through the props.
 */
import { memo, type Ref } from 'react';
import { StyleSheet, Text, View, type ViewInstance } from 'react-native';
import type { DayAvailability, Slot } from '@/api/reservations';
import type { Space } from '@/api/spaces';
import { COLORS, SPACING, TEXTS, TYPOGRAPHY } from '@/config/theme';
import { formatTime } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { Badge, BADGE_TONES } from '@/kit/Badge';
import { Card } from '@/kit/Card';
import { Heading } from '@/kit/Heading';
import { Icon } from '@/kit/Icon';
import { LiveRegion } from '@/kit/LiveRegion';
import { Skeleton } from '@/kit/loading/Skeleton';
import { ErrorState } from '@/kit/loading/states';
import type { AsyncData } from '@/kit/loading/useAsyncData';
import { Notice } from '@/kit/Notice';
import { toDateKey } from '@/kit/values/dateKey';
import type { Reading } from './draft';
import { dayInText, timeAtEnd } from './sentences';
import { SlotGrid } from './SlotGrid';
import { stateOf } from './slots';

interface Props {
  space: Space;
  /**
   * `data` can be undefined even when `loaded` is true; that counts as a day without slots.
   */
  day: AsyncData<DayAvailability | undefined>;
  /**
   * Worked out of the draft by the caller. The grid takes its usable slots and the selection from
   * it, and the hint takes the same selection, so the two agree.
   */
  reading: Reading;
  busy: boolean;
  /** Is given the tile of the first chosen slot. */
  firstRef: Ref<ViewInstance>;
  onPress: (slot: Slot) => void;
}

/** The day's slots, or why there are none. */
export function SlotSection({ space, day, reading, busy, firstRef, onPress }: Props) {
  const { t } = useTranslation('reservations');
  const { data, loaded, error, reload } = day;
  // An answer without a list of slots becomes an empty one, so the filter below can't throw and
  // the day ends up in `NoSlots`.
  const all = Array.isArray(data?.slots) ? data.slots : [];
  const limit = limitOf(data);
  // `limit` is `false`, the server's own text, or `true`. Only `true` needs the default text;
  // `false` passes through, so `limitText` is either a text or `false`.
  const limitText = limit && (limit === true ? t('create.slots.defaultLimitMessage') : limit);
  // The person's own bookings don't count as available. One free slot, one partly taken, one full
  // and one of their own give 2. Where `stateOf` gives undefined, the slot isn't counted either.
  const free = all.filter((slot) => !slot.mine && ['FREE', 'PARTIAL'].includes(stateOf(slot)!)).length;

  // The four conditions on `loaded`, `error` and `all` exclude each other. An error is shown only
  // while nothing is loaded; once there is data, the slots stay in view. The badge with the number
  // of free slots is left out at the limit, since the notice then says that no more can be booked.
  return (
    <View style={styles.section}>
      <View style={styles.head}>
        <Heading>{t('create.slots.heading')}</Heading>
        {free > 0 && !limit && <Badge size="small" variant="success" text={t('create.slots.available', { n: free })} />}
      </View>
      {!loaded && error && <ErrorState error={error} onRetry={reload} />}
      {!loaded && !error && (
        <View accessible aria-label={t('create.slots.loading')} style={styles.placeholders}>
          {Array.from({ length: 6 }, (_, at) => (
            <Skeleton key={at} width="47%" height={56} />
          ))}
        </View>
      )}
      {loaded && !all.length && <NoSlots day={data} space={space} limit={limitText} />}
      {loaded && all.length > 0 && (
        <>
          {!!limitText && (
            <Notice
              tone="danger"
              icon="calendar-x"
              title={t('create.slots.limitReached')}
              text={`${limitText} ${t('create.slots.limitTapHint')}`}
            />
          )}
          <Legend />
          {!!space.bufferMinutes && (
            <Text style={styles.hint}>{t('create.slots.bufferHint', { n: space.bufferMinutes })}</Text>
          )}
          <SlotGrid
            all={all}
            usable={reading.slots}
            selection={reading.selection}
            isAtLimit={!!limit}
            busy={busy}
            firstRef={firstRef}
            onPress={onPress}
          />
        </>
      )}
      <MultiSlotHint reading={reading} />
    </View>
  );
}

/** Whether the person's limit of bookings is reached: the server's message for it, or `true` where it sends none. */
function limitOf(day?: DayAvailability): string | boolean {
  // `??` passes on only null and undefined: a `maxReached` of `false` settles it, whatever
  // `limitReached` says. Without a day, the limit isn't reached.
  const isReached = day?.maxReached ?? day?.limitReached ?? false;
  // An empty message turns into `true` here, so the caller falls back to its default text and
  // never shows an empty notice.
  return isReached && ((day?.maxReachedMessage ?? day?.message) || true);
}

interface NoSlotsProps {
  day?: DayAvailability;
  space: Space;
  /**
   * Already translated, with the default text filled in where the server sent none.
   */
  limit: string | false;
}

/**
 * The first reason that applies wins, in this order: suspension, a date outside the booking
 * window, the limit, and last the plain sentence. A suspended day on which the limit is reached
 * too shows only the suspension.
 */
function NoSlots({ day, space, limit }: NoSlotsProps) {
  const { t } = useTranslation('reservations');
  // Both are needed: a day marked as suspended without its details goes on to the reasons below.
  if (day?.suspended && day.suspension) {
    // `reason` may be missing. The filter then drops its line, so the text doesn't end in an empty
    // one.
    const { startDate, endDate, reason } = day.suspension;
    return (
      <Notice
        tone="warning"
        title={t('create.slots.suspendedTitle')}
        text={[
          t('create.slots.suspendedRange', { start: dayInText(startDate), end: dayInText(endDate) }),
          reason && t('create.slots.suspendedReason', { reason }),
        ]
          .filter(Boolean)
          .join('\n')}
      />
    );
  }
  if (day?.outsideWindow) {
    // What came with the day goes before what the screen already knew of the area, and 7 is the
    // last resort. As `??` is used, a window of 0 days stays 0.
    const days = day.space?.maxAdvanceDays ?? space.maxAdvanceDays ?? 7;
    // Stays empty when the server names no last date; the sentence then gets only the number of
    // days.
    const until = day.maxDate ? dayInText(toDateKey(day.maxDate)) : '';
    return (
      <Notice
        tone="info"
        title={t('create.slots.outsideWindowTitle')}
        text={t('create.slots.outsideWindowText', { days, until })}
      />
    );
  }
  if (limit) return <Notice tone="danger" icon="calendar-x" title={t('create.slots.limitReached')} text={limit} />;
  return (
    <Card gap={SPACING.md}>
      <Text style={styles.none}>{t('create.slots.none')}</Text>
    </Card>
  );
}

/**
 * Takes no props, so `memo` spares it from rendering again whenever the selection or the loading
 * state changes the section around it.
 */
const Legend = memo(function Legend() {
  const { t } = useTranslation('reservations');
  // `as const` keeps the names and tones as literals, which lets them serve as typed keys for
  // `BADGE_TONES` and the translations. The busy sign stands apart below because it has a lock in
  // place of a coloured dot.
  const signs = [
    ['free', 'success'],
    ['partial', 'warning'],
    ['event', 'info'],
    ['selected', 'accent'],
  ] as const;
  return (
    <View style={styles.legend}>
      {signs.map(([name, tone]) => (
        <View key={name} style={styles.sign}>
          <View style={[styles.dot, { backgroundColor: BADGE_TONES[tone].base }]} />
          <Text style={styles.signText}>{t(`create.legend.${name}`)}</Text>
        </View>
      ))}
      <View style={styles.sign}>
        <Icon name="lock" size={12} color={COLORS.textSecondary} />
        <Text style={styles.signText}>{t('create.legend.busy')}</Text>
      </View>
    </View>
  );
});

/**
 * Says how far the choice of several slots has come: a request for the end after the first tap,
 * the whole span once there is a last slot.
 */
function MultiSlotHint({ reading }: Pick<Props, 'reading'>) {
  const { t } = useTranslation('reservations');
  const { selection, takesSeveral, mostSlots } = reading;
  const hint = () => {
    // Nothing is said before a slot is chosen, nor where a booking takes just one.
    if (!selection || !takesSeveral) return null;
    const { first, last } = selection;
    // The span runs from the start of the first slot to the end of the last: slots from 12:00 to
    // 13:00 and from 14:00 to 15:00 read as 12:00 to 15:00.
    const what = last
      ? t('create.slots.multiSlotReserving', { start: formatTime(first.startTime), end: timeAtEnd(last.endTime) })
      : t('create.slots.multiSlotStart');
    // The sentence about the maximum is added only where there is one.
    return (
      <Text style={styles.hint}>
        {mostSlots ? `${what} ${t('create.slots.multiSlotMax', { n: mostSlots })}` : what}
      </Text>
    );
  };
  // The region is rendered even when the hint is null. Screen readers tend to announce changes
  // inside a region that is already there, and may miss one that appears together with its text.
  return <LiveRegion>{hint()}</LiveRegion>;
}

const styles = StyleSheet.create({
  section: { gap: SPACING.md },
  head: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: SPACING.md },
  placeholders: { flexDirection: 'row', flexWrap: 'wrap', gap: SPACING.md },
  hint: TEXTS.small,
  none: { ...TEXTS.quiet, textAlign: 'center' },
  legend: { flexDirection: 'row', flexWrap: 'wrap', columnGap: SPACING.md, rowGap: SPACING.xs },
  sign: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  dot: { width: 10, height: 10, borderRadius: 5 },
  signText: { ...TYPOGRAPHY.caption, color: COLORS.textSecondary },
});

/*
 * Draws one area as a card: a large button with its name, status, description and booking limits,
 * and a switch that lies over the top right corner. The card holds no state of its own. A press on
 * the body calls `onOpen` and the switch calls `onToggle`, while the switch keeps showing the
 * `isActive` of the record it was given. It therefore moves only once the parent passes a changed
 * area.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { Space } from '@/api/spaces';
import { COLORS, FONTS, SPACING, TEXTS, TYPOGRAPHY } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Badge } from '@/kit/Badge';
import { Card } from '@/kit/Card';
import { Toggle } from '@/kit/fields/SwitchRow';
import { Chevron } from '@/kit/Icon';
import { lineLimit } from '@/kit/layout/letters';
import { spokenHint } from '@/kit/spokenHint';
import { SpaceIcon } from '../SpaceIcon';
import { fmtKey, isSuspendedNow } from './suspension';

/**
 * The callbacks carry no arguments: the parent binds them to this area and works out the new value
 * of the switch itself.
 */
interface Props {
  space: Space;
  onOpen: () => void;
  onToggle: () => void;
  /** While a switch is being saved. */
  busy: boolean;
}

export function SpaceCard({ space, onOpen, onToggle, busy }: Props) {
  const { t } = useTranslation('adminUsers');
  // A record without `isActive` counts as inactive, in the badge as well as in the switch.
  const { name, icon, isActive = false, description, suspension } = space;
  const status = t(isActive ? 'spaces.statusActive' : 'spaces.statusInactive');
  // Either false or the finished text. The false leaves out the second badge, and
  // `filter(Boolean)` drops it from the spoken hint, which then holds the status alone. A
  // suspension that is still to come also gives the text, with its last day.
  const suspended = isSuspendedNow(space) && t('spaces.suspendedUntil', { date: fmtKey(suspension?.endDate) });
  // Null, undefined and 0 all read as no limit; 3 becomes "3".
  const limit = (most?: number | null) => (most ? String(most) : t('spaces.noLimit'));
  // Pairs of label and value, drawn as rows in this order. The label is also the row's React key,
  // so the three texts must differ in each language. An area without a slot length is shown with
  // 60 minutes.
  const rules = [
    [t('spaces.slotDuration'), t('spaces.slotMinutes', { minutes: space.slotDurationMinutes ?? 60 })],
    [t('spaces.maxPerDay'), limit(space.maxReservationsPerDay)],
    [t('spaces.maxPerWeek'), limit(space.maxReservationsPerWeek)],
  ];
  return (
    <Card variant="elevated" noPadding>
      <Pressable
        role="button"
        aria-label={t('spaces.editA11y', { name })}
        {...spokenHint([status, suspended].filter(Boolean).join(', '))}
        onPress={onOpen}
        style={({ pressed }) => [styles.body, pressed && styles.pressed]}
      >
        <View style={styles.head}>
          {!!icon && <SpaceIcon name={icon} color={COLORS.accent} />}
          <Text numberOfLines={lineLimit(2)} style={styles.name}>
            {name}
          </Text>
        </View>
        <View style={styles.badges}>
          <Badge size="small" variant={isActive ? 'success' : 'neutral'} text={status} />
          {suspended && <Badge size="small" variant="warning" text={suspended} />}
        </View>
        {!!description && (
          <Text numberOfLines={lineLimit(3)} style={styles.text}>
            {description}
          </Text>
        )}
        <View style={styles.rules}>
          <View style={styles.rows}>
            {rules.map(([label, value]) => (
              <View key={label} style={styles.row}>
                <Text style={styles.text}>{label}</Text>
                <Text style={styles.value}>{value}</Text>
              </View>
            ))}
          </View>
          <Chevron />
        </View>
      </Pressable>
      <View style={styles.switch}>
        <Toggle label={t('spaces.activeSwitchA11y', { name })} value={isActive} disabled={busy} onChange={onToggle} />
      </View>
    </Card>
  );
}

/**
 * The switch is positioned absolutely and takes no space in the layout. This padding on the right
 * of the head keeps a long name from running beneath it, so it has to grow if the switch gets
 * wider.
 */
const SWITCH_ROOM = 64;

const styles = StyleSheet.create({
  body: { padding: SPACING.lg, gap: SPACING.sm },
  pressed: { opacity: 0.7 },
  head: { flexDirection: 'row', alignItems: 'center', gap: SPACING.sm, minHeight: 28, paddingRight: SWITCH_ROOM },
  name: { ...TYPOGRAPHY.bodyLg, flexShrink: 1, fontFamily: FONTS.semiBold, color: COLORS.text },
  badges: { flexDirection: 'row', flexWrap: 'wrap', gap: SPACING.sm },
  text: TEXTS.small,
  rules: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: SPACING.sm,
    marginTop: SPACING.xs,
    paddingTop: SPACING.md,
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: COLORS.border,
  },
  rows: { flex: 1, gap: SPACING.xs },
  row: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', columnGap: SPACING.sm },
  value: { ...TYPOGRAPHY.bodySm, fontFamily: FONTS.medium, color: COLORS.text },
  // A sibling of the card's button: within it, screen readers would not find the switch.
  switch: { position: 'absolute', top: SPACING.lg, right: SPACING.lg, minHeight: 28, justifyContent: 'center' },
});

/*
 * Shows up to two chips, one for reservations and one for visits, each leading to its screen. The
 * numbers come from the `counters` load, and the translated text carries the count.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { COLORS, RADIUS, SPACING, TYPOGRAPHY } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Icon, type IconName } from '@/kit/Icon';
import type { Navigation } from '@/kit/routing/openRoute';
import type { HomeLoads } from './loads';

/** How many bookings and visits a resident has coming up. Counts of 0 are left out. */
export function CounterChips({ load, navigation }: { load: HomeLoads['counters']; navigation: Navigation }) {
  const { t } = useTranslation('home');
  // Until there is data, both counts fall back to 0 and nothing is drawn.
  const { activeReservations = 0, pendingVisits = 0 } = load.data ?? {};
  // Returns null, as an empty row would still take up its place in a parent with gaps. With 3
  // reservations and 0 visits the code goes on and draws one chip. The conditions below compare
  // with 0 because a bare `0 &&` would put the number itself into the `View`.
  if (activeReservations <= 0 && pendingVisits <= 0) return null;
  return (
    <View style={styles.row}>
      {activeReservations > 0 && (
        <Chip
          icon="calendar"
          color={COLORS.accent}
          text={t('stats.activeReservations', { count: activeReservations })}
          onPress={() => navigation.navigate('Reservations')}
        />
      )}
      {pendingVisits > 0 && (
        <Chip
          icon="clock"
          color={COLORS.warning}
          text={t('stats.pendingVisits', { count: pendingVisits })}
          onPress={() => navigation.navigate('Visits')}
        />
      )}
    </View>
  );
}

interface ChipProps {
  icon: IconName;
  color: string;
  text: string;
  onPress: () => void;
}

/**
 * Has no label of its own: a screen reader gets the name from the text inside.
 */
const Chip = ({ icon, color, text, onPress }: ChipProps) => (
  <Pressable role="button" onPress={onPress} style={({ pressed }) => [styles.chip, pressed && styles.pressed]}>
    <Icon name={icon} size={18} color={color} />
    <Text style={styles.text}>{text}</Text>
  </Pressable>
);

/**
 * `minHeight` keeps a chip easy to hit, and `flexWrap` moves the second one to a new line when
 * they don't fit side by side.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', gap: SPACING.sm },
  chip: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: SPACING.sm,
    minHeight: 44,
    paddingHorizontal: SPACING.lg,
    borderRadius: RADIUS.full,
    borderWidth: 1,
    borderColor: COLORS.border,
    backgroundColor: COLORS.surface,
  },
  pressed: { backgroundColor: COLORS.surfaceLight },
  text: { ...TYPOGRAPHY.label, color: COLORS.text },
});

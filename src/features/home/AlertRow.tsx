/*
 * Draws a pressable row with an icon, a label and a count. `tone` colours the icon and the left
 * edge, while the badge has a colour of its own; the caller decides what is counted and where a
 * press leads.
 */
import { Pressable, StyleSheet, Text } from 'react-native';
import { COLORS, FONTS, RADIUS, SPACING, TYPOGRAPHY } from '@/config/theme';
import { Badge } from '@/kit/Badge';
import { Chevron, type IconName } from '@/kit/Icon';
import { IconTile } from '@/kit/IconTile';

interface Props {
  icon: IconName;
  tone: 'danger' | 'warning' | 'accent';
  label: string;
  /**
   * Read aloud in place of everything inside the row, the badge included. A caller who wants the
   * count spoken must put it in here, as in 'Comunicados sin leer: 1'.
   */
  spoken?: string;
  count: number;
  /**
   * Doesn't follow `tone`: an 'accent' row still gets a 'danger' badge unless this is set.
   */
  countTone?: 'danger' | 'warning';
  onPress: () => void;
}

/** Something that needs the person's attention, with how many there are of it. */
export function AlertRow({ icon, tone, label, spoken = label, count, countTone = 'danger', onPress }: Props) {
  const color = COLORS[tone];
  return (
    <Pressable
      role="button"
      aria-label={spoken}
      onPress={onPress}
      style={({ pressed }) => [styles.row, { borderLeftColor: color }, pressed && styles.pressed]}
    >
      <IconTile givesWay icon={icon} color={color} tint={0.12} />
      <Text style={styles.label}>{label}</Text>
      <Badge text={String(count)} variant={countTone} size="small" />
      <Chevron />
    </Pressable>
  );
}

/**
 * The left edge is thicker than the others and gets its colour from the component. `flex: 1` on
 * the label pushes the badge and chevron to the far side.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: SPACING.md,
    minHeight: 56,
    padding: SPACING.md,
    borderRadius: RADIUS.md,
    borderWidth: 1,
    borderColor: COLORS.border,
    borderLeftWidth: 3,
    backgroundColor: COLORS.surface,
  },
  pressed: { backgroundColor: COLORS.surfaceLight },
  label: { ...TYPOGRAPHY.body, fontFamily: FONTS.medium, color: COLORS.text, flex: 1 },
});

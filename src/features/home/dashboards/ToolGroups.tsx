/*
 * Draws titled groups of tiles that open other screens, each tile with an icon, a label and a
 * badge for its alerts. The component holds no state and knows no routes: callers supply the
 * texts, the counts and what a press does. Empty groups are filtered out before drawing, so a
 * caller can filter tools by role and need not remove the groups this leaves empty.
 */
import type { ComponentProps } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { COLORS, FONTS, RADIUS, SPACING, TYPOGRAPHY } from '@/config/theme';
import { CountBadge, formatBadgeCount } from '@/kit/CountBadge';
import type { IconName } from '@/kit/Icon';
import { IconTile } from '@/kit/IconTile';
import { TileGrid } from '@/kit/layout/TileGrid';
import { useIsTight } from '@/kit/layout/useIsTight';
import { SectionTitle } from '@/kit/SectionHead';

interface Tool {
  /**
   * Also the React key, so it has to be unique within its group.
   */
  testID: string;
  icon: IconName;
  label: string;
  /**
   * Read out instead of the label, which is the default. An `aria-label` replaces what is inside
   * the button, badge included, so a count is heard only if the caller puts it into this text.
   */
  spoken?: string;
  /** How many alerts there are about what the tile opens. */
  count?: number;
  onPress: () => void;
}

/**
 * Group titles serve as React keys too and must differ from each other.
 */
interface Props {
  title: string;
  /** Those without tools are left out. */
  groups: { title: string; tools: Tool[] }[];
  /**
   * Taken from `TileGrid` itself, so the two cannot drift apart. Tight screens ignore it and use
   * one column.
   */
  columns: ComponentProps<typeof TileGrid>['columns'];
}

/** The screens that people work with, as tiles. */
export function ToolGroups({ title, groups, columns }: Props) {
  const isTight = useIsTight(300); // "Certificaciones" would be broken in two
  return (
    <View style={styles.section}>
      <SectionTitle title={title} />
      {groups
        .filter(({ tools }) => tools.length > 0)
        .map((group) => (
          <View key={group.title} style={styles.group}>
            <Text role="heading" aria-level={3} style={styles.title}>
              {group.title}
            </Text>
            <TileGrid columns={isTight ? 1 : columns}>
              {group.tools.map(({ testID, icon, label, spoken = label, count, onPress }) => (
                <Pressable
                  key={testID}
                  role="button"
                  aria-label={spoken}
                  testID={testID}
                  onPress={onPress}
                  style={({ pressed }) => [styles.tile, pressed && styles.pressed]}
                >
                  <IconTile icon={icon} size={40} />
                  <Text style={styles.label}>{label}</Text>
                  <CountBadge text={formatBadgeCount(count)} style={styles.badge} />
                </Pressable>
              ))}
            </TileGrid>
          </View>
        ))}
    </View>
  );
}

/**
 * The badge is positioned absolutely in the tile's corner, so a count that appears or goes away
 * does not move the icon or the label.
 */
const styles = StyleSheet.create({
  section: { gap: SPACING.lg },
  group: { gap: SPACING.sm },
  title: { ...TYPOGRAPHY.label, fontFamily: FONTS.semiBold, color: COLORS.text },
  tile: {
    flexGrow: 1,
    gap: SPACING.sm,
    padding: SPACING.md,
    borderRadius: RADIUS.lg,
    borderWidth: 1,
    borderColor: COLORS.border,
    backgroundColor: COLORS.surface,
  },
  pressed: { backgroundColor: COLORS.surfaceLight },
  label: { ...TYPOGRAPHY.bodySm, fontFamily: FONTS.medium, color: COLORS.text },
  badge: { position: 'absolute', top: SPACING.sm, right: SPACING.sm },
});

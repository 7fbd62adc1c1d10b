import { Pressable, StyleSheet, Text, View, type LayoutChangeEvent, type ViewStyle } from 'react-native';
import { COLORS, FONTS, RADIUS, SPACING, TYPOGRAPHY } from '../../../config/theme';
import { CountBadge, formatBadgeCount } from '../../../kit/CountBadge';
import { Icon, type IconName } from '../../../kit/Icon';
import { SectionTitle } from '../SectionHead';

interface Tool {
  testID: string;
  icon: IconName;
  label: string;
  spoken?: string;
  /** What waits behind the tile. */
  count?: number;
  onPress: () => void;
}

interface Props {
  title: string;
  /** Those without tools are left out. */
  groups: { title: string; tools: Tool[] }[];
  /** The width of a tile. */
  tileStyle: ViewStyle;
  onLayout?: (event: LayoutChangeEvent) => void;
}

/** The screens that people work with, as tiles. */
export const ToolGroups = ({ title, groups, tileStyle, onLayout }: Props) => (
  <View style={styles.section} onLayout={onLayout}>
    <SectionTitle title={title} />
    {groups
      .filter(({ tools }) => tools.length > 0)
      .map((group) => (
        <View key={group.title} style={styles.group}>
          <Text role="heading" aria-level={3} style={styles.title}>
            {group.title}
          </Text>
          <View style={styles.tiles}>
            {group.tools.map(({ testID, icon, label, spoken = label, count, onPress }) => (
              <Pressable
                key={testID}
                role="button"
                aria-label={spoken}
                testID={testID}
                onPress={onPress}
                style={({ pressed }) => [styles.tile, tileStyle, pressed && styles.pressed]}
              >
                <View style={styles.square}>
                  <Icon name={icon} size={22} color={COLORS.accent} />
                </View>
                <Text style={styles.label}>{label}</Text>
                <CountBadge text={formatBadgeCount(count)} style={styles.badge} />
              </Pressable>
            ))}
          </View>
        </View>
      ))}
  </View>
);

const styles = StyleSheet.create({
  section: { gap: SPACING.lg },
  group: { gap: SPACING.sm },
  title: { ...TYPOGRAPHY.label, fontFamily: FONTS.semiBold, color: COLORS.text },
  tiles: { flexDirection: 'row', flexWrap: 'wrap', gap: SPACING.md },
  tile: {
    gap: SPACING.sm,
    padding: SPACING.md,
    borderRadius: RADIUS.lg,
    borderWidth: 1,
    borderColor: COLORS.border,
    backgroundColor: COLORS.surface,
  },
  pressed: { backgroundColor: COLORS.surfaceLight },
  square: {
    width: 40,
    height: 40,
    borderRadius: RADIUS.md,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: COLORS.accentSubtle,
  },
  label: { ...TYPOGRAPHY.bodySm, fontFamily: FONTS.medium, color: COLORS.text },
  badge: { position: 'absolute', top: SPACING.sm, right: SPACING.sm },
});

import { Pressable, StyleSheet, Text, View } from 'react-native';
import { COLORS, FONTS, SPACING, TYPOGRAPHY } from '../../config/theme';
import { CountBadge } from '../../kit/CountBadge';
import { Icon } from '../../kit/Icon';

interface Props {
  title: string;
  /** Beside the title. */
  count?: string;
  /** For a count of which nothing waits for the person. */
  calm?: boolean;
  /** To the whole list. */
  link?: { label: string; spoken?: string; onPress: () => void };
}

/** The line above a section of a home screen or a dashboard. */
export const SectionHead = ({ title, count, calm, link }: Props) => (
  <View style={styles.head}>
    <SectionTitle title={title} spoken={count && `${title}: ${count}`} />
    {!!count && (
      <View aria-hidden>
        <CountBadge text={count} calm={calm} />
      </View>
    )}
    {link && (
      <Pressable role="button" aria-label={link.spoken} hitSlop={8} onPress={link.onPress} style={styles.link}>
        <Text style={styles.linkText}>{link.label}</Text>
        <Icon name="chevron-right" size={16} color={COLORS.accent} />
      </Pressable>
    )}
  </View>
);

export const SectionTitle = ({ title, spoken }: { title: string; spoken?: string }) => (
  <Text role="heading" aria-level={2} aria-label={spoken} style={styles.title}>
    {title}
  </Text>
);

const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', gap: SPACING.sm },
  title: {
    ...TYPOGRAPHY.caption,
    fontFamily: FONTS.semiBold,
    letterSpacing: 0.8,
    color: COLORS.textSecondary,
    textTransform: 'uppercase',
    flexShrink: 1,
  },
  // Easy to hit, without pushing its section apart.
  link: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 2,
    minHeight: 44,
    marginLeft: 'auto',
    marginVertical: -SPACING.sm,
  },
  linkText: { ...TYPOGRAPHY.label, color: COLORS.accent },
});

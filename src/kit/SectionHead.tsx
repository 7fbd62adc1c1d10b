import type { ReactNode } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { COLORS, FONTS, SPACING, TYPOGRAPHY } from '@/config/theme';
import { CountBadge } from './CountBadge';
import { RequiredMark } from './fields/FieldFrame';
import { Icon, type IconName } from './Icon';

interface Props {
  title: string;
  icon?: IconName;
  /** The icon's colour. */
  color?: string;
  /** Shown in a badge beside the title. */
  count?: string;
  /** See `CountBadge`. */
  calm?: boolean;
  /** Opens the whole list. Without a label, the whole line is the button. */
  link?: { label?: string; spoken?: string; onPress: () => void };
}

/** The line above a section of a screen. */
export function SectionHead({ title, icon, color = COLORS.accent, count, calm, link }: Props) {
  const content = (
    <>
      {icon && <Icon name={icon} size={18} color={color} />}
      <SectionTitle title={title} spoken={count && `${title}: ${count}`} />
      {!!count && (
        <View aria-hidden>
          <CountBadge text={count} calm={calm} />
        </View>
      )}
    </>
  );
  if (link && !link.label) {
    return (
      <Pressable
        role="button"
        aria-label={link.spoken}
        onPress={link.onPress}
        style={({ pressed }) => [styles.head, styles.line, pressed && styles.pressed]}
      >
        {content}
        <Icon name="chevron-right" size={18} color={COLORS.textTertiary} style={styles.end} />
      </Pressable>
    );
  }
  return (
    <View style={styles.head}>
      {content}
      {link && (
        <Pressable
          role="button"
          aria-label={link.spoken}
          hitSlop={8}
          onPress={link.onPress}
          style={[styles.link, styles.end]}
        >
          <Text style={styles.linkText}>{link.label}</Text>
          <Icon name="chevron-right" size={16} color={COLORS.accent} />
        </Pressable>
      )}
    </View>
  );
}

/** A section of a page: its title, and the content below. */
export const Section = ({ children, ...head }: Props & { children: ReactNode }) => (
  <View style={styles.section}>
    <SectionHead {...head} />
    {children}
  </View>
);

interface TitleProps {
  title: string;
  spoken?: string;
  /** Marks a part of a form that has to be filled in. */
  required?: boolean;
}

export const SectionTitle = ({ title, spoken, required }: TitleProps) => (
  <Text role="heading" aria-level={2} aria-label={spoken} style={styles.title}>
    {title}
    {required && <RequiredMark />}
  </Text>
);

const styles = StyleSheet.create({
  section: { gap: SPACING.md },
  head: { flexDirection: 'row', alignItems: 'center', gap: SPACING.sm },
  title: {
    ...TYPOGRAPHY.caption,
    fontFamily: FONTS.semiBold,
    letterSpacing: 0.8,
    color: COLORS.textSecondary,
    textTransform: 'uppercase',
    flexShrink: 1,
  },
  // High enough to be pressed easily; the negative margins keep that from moving the content below.
  line: { minHeight: 44, marginVertical: -SPACING.sm },
  link: { flexDirection: 'row', alignItems: 'center', gap: 2, minHeight: 44, marginVertical: -SPACING.sm },
  end: { marginLeft: 'auto' },
  pressed: { opacity: 0.6 },
  linkText: { ...TYPOGRAPHY.label, color: COLORS.accent },
});

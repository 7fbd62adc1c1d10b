/*
 * Lays out a signed-out page: title, optional subtitle and a short accent line on top, then
 * whatever the caller passes as children, with the footer handed to FormScreen. Rule and
 * SectionTitle are exported so that other screens can repeat the same line and section spacing, as
 * the resident registration does with its heading.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { COLORS, SPACING, TYPOGRAPHY } from '@/config/theme';
import { FormScreen } from '@/kit/forms/FormScreen';
import { Heading } from '@/kit/Heading';

interface Props {
  title: string;
  subtitle?: string;
  children: ReactNode;
  footer?: ReactNode;
}

/** The frame of the screens before the sign-in: they have no header bar of their own. */
export function SignedOutScreen({ title, subtitle, children, footer }: Props) {
  // The safe-area inset is added to the usual spacing. With an inset of 0 the title still keeps
  // SPACING.xl above it.
  const { top } = useSafeAreaInsets();
  return (
    <FormScreen footer={footer} contentContainerStyle={{ paddingTop: top + SPACING.xl }}>
      <View style={styles.header}>
        <Text role="heading" style={styles.title}>
          {title}
        </Text>
        {!!subtitle && <Text style={styles.subtitle}>{subtitle}</Text>}
        <Rule />
      </View>
      {children}
    </FormScreen>
  );
}

export const Rule = () => <View style={styles.rule} />;

export const SectionTitle = ({ text }: { text: string }) => <Heading style={styles.section}>{text}</Heading>;

const styles = StyleSheet.create({
  header: { marginBottom: SPACING.sm },
  title: { ...TYPOGRAPHY.h1, color: COLORS.text },
  subtitle: { ...TYPOGRAPHY.bodyLg, color: COLORS.textSecondary, marginTop: SPACING.xs },
  rule: { width: 48, height: 3, borderRadius: 2, backgroundColor: COLORS.accent, marginTop: SPACING.md },
  section: { marginTop: SPACING.sm },
});

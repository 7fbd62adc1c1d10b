/*
 * Frames one control of a device: a line with the title, the sending indicator and an optional
 * value, and below it whatever the caller passes as children. It only displays; sending a command
 * and ending `sending` are up to the caller.
 */
import type { ReactNode } from 'react';
import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';
import { COLORS, SPACING, TYPOGRAPHY } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Card } from '@/kit/Card';
import { Heading } from '@/kit/Heading';
import type { IconName } from '@/kit/Icon';
import { LiveRegion } from '@/kit/LiveRegion';

interface Props {
  title: string;
  icon?: IconName;
  /** At the end of the title's line. */
  value?: string;
  /** While its command is being sent. */
  sending: boolean;
  children: ReactNode;
}

/** One thing that can be set on a device. */
export function ControlCard({ title, icon, value, sending, children }: Props) {
  const { t } = useTranslation('smarthome');
  // `LiveRegion` stays in place while the indicator inside it comes and goes, since screen readers
  // announce changes within a region they already know.
  return (
    <Card gap={SPACING.md}>
      <View style={styles.head}>
        <View style={styles.title}>
          <Heading icon={icon}>{title}</Heading>
        </View>
        <LiveRegion>
          {sending && <ActivityIndicator size="small" color={COLORS.accent} aria-label={t('control.sending')} />}
        </LiveRegion>
        {!!value && <Text style={styles.value}>{value}</Text>}
      </View>
      {children}
    </Card>
  );
}

/**
 * The title takes all the free width, which pushes the indicator and the value to the end of the
 * line.
 */
const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', gap: SPACING.sm },
  title: { flex: 1 },
  value: { ...TYPOGRAPHY.bodyLg, color: COLORS.textAccent },
});

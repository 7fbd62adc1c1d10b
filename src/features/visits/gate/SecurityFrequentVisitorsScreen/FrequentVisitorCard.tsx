/*
 * Draws one frequent visitor for the guard: who they are, whether they may enter now, why not, and
 * when their access applies. The verdict comes from the parent, and the card turns it into words,
 * colours and a spoken hint. The upper part and the button share one handler, and a refusal
 * disables neither, so a refused visitor can be opened too.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { FrequentVisitor } from '@/api/frequentVisitors';
import { COLORS, FONTS, SPACING, TEXTS, TYPOGRAPHY } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Avatar } from '@/kit/Avatar';
import { Badge } from '@/kit/Badge';
import { Button } from '@/kit/Button';
import { Card } from '@/kit/Card';
import { Icon } from '@/kit/Icon';
import { IconLine } from '@/kit/IconLine';
import { letterRoom } from '@/kit/layout/letters';
import { spokenHint } from '@/kit/spokenHint';
import { shortDay } from '../../frequentVisitor';
import { compactSchedule } from '../../schedule';

interface Props {
  visitor: FrequentVisitor;
  /**
   * Handed in and not read from visitor.accessCheck here, so that the card shows the same verdict
   * with which the parent opens the next page.
   */
  canAccess: boolean;
  onPress: () => void;
}

export function FrequentVisitorCard({ visitor, canAccess, onPress }: Props) {
  const { t } = useTranslation('security');
  // A visitor without a count is shown with zero entries.
  const { name, document, relationship, accessCheck, accessCount = 0 } = visitor;
  // Whatever isn't PERMANENT is shown as bound to a schedule, with a clock and its days and hours.
  const isPermanent = visitor.accessType === 'PERMANENT';
  // As an aria-label, this replaces the texts inside the pressable for a screen reader. The
  // verdict and the reason are therefore repeated in the hint, or they would go unheard.
  const spoken = t('securityFrequent.openA11y', { name });
  const verdict = t(canAccess ? 'securityFrequent.allowedNow' : 'securityFrequent.notAllowedNow');
  // False for an allowed visitor, even if a reason came along, so that no warning stands beside a
  // permission. In the hint, filter(Boolean) drops it, and a refusal without a reason is spoken as
  // the verdict alone.
  const reason = !canAccess && accessCheck?.reason;
  return (
    <Card variant="elevated" gap={SPACING.md}>
      <Pressable
        role="button"
        aria-label={spoken}
        {...spokenHint([verdict, reason].filter(Boolean).join('. '))}
        onPress={onPress}
        style={({ pressed }) => [styles.person, pressed && styles.pressed]}
      >
        <View style={styles.row}>
          <Avatar name={name} />
          <View style={styles.grow}>
            <Text style={styles.name}>{name}</Text>
            {!!document && <Text style={styles.text}>{`${t('frequentCheckIn.document')}: ${document}`}</Text>}
            {!!relationship && <Text style={[styles.text, styles.relationship]}>{relationship}</Text>}
            <Badge size="small" style={styles.badge} variant={canAccess ? 'success' : 'warning'} text={verdict} />
          </View>
        </View>
        <IconLine icon="triangle-alert" tone="warning">
          {reason}
        </IconLine>
        <View style={[styles.row, styles.wraps]}>
          <View style={[styles.row, styles.access, { flexBasis: letterRoom(180) }]}>
            <Icon
              name={isPermanent ? 'calendar' : 'clock'}
              size={16}
              color={isPermanent ? COLORS.success : COLORS.warning}
            />
            <Text style={[styles.text, styles.grow]}>
              {isPermanent ? t('securityFrequent.permanent') : compactSchedule(visitor.schedule, shortDay).join(' · ')}
            </Text>
          </View>
          <Text style={styles.text}>{t('securityFrequent.accesses', { count: accessCount })}</Text>
        </View>
      </Pressable>
      <Button
        title={t('securityFrequent.register')}
        accessibilityLabel={spoken}
        variant={canAccess ? 'primary' : 'outline'}
        icon={canAccess ? 'circle-check' : undefined}
        fullWidth
        onPress={onPress}
      />
    </Card>
  );
}

/**
 * The schedule gets its basis inline, from letterRoom(180), and grows from there. Together with
 * wraps, this moves the number of entries to a line of its own when both don't fit.
 */
const styles = StyleSheet.create({
  person: { gap: SPACING.sm },
  pressed: { opacity: 0.7 },
  row: { flexDirection: 'row', alignItems: 'center', gap: SPACING.sm },
  wraps: { flexWrap: 'wrap' },
  access: { flexGrow: 1 },
  grow: { flex: 1 },
  name: { ...TYPOGRAPHY.bodyLg, fontFamily: FONTS.semiBold, color: COLORS.text },
  text: TEXTS.small,
  relationship: { color: COLORS.accent },
  badge: { marginTop: SPACING.xs },
});

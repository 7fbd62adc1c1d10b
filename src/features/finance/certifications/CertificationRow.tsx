/*
 * Draws one certification as a pressable card with its name, status, due date, and marks for a
 * renewal under way and an attached file. One tone, taken from the status, colours both the dot
 * and the badge, so the two agree. The row keeps no state: the parent decides what a press does
 * and gives the matching hint.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { Certification } from '@/api/certifications';
import { COLORS, SPACING, TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Badge } from '@/kit/Badge';
import { Card } from '@/kit/Card';
import { CardHead } from '@/kit/CardHead';
import { Chevron, Icon } from '@/kit/Icon';
import { VARIANT_COLORS } from '@/kit/values/status';
import { formatDueDate, toneOf } from './certification';

interface Props {
  certification: Certification;
  /** What a press does, for screen readers. */
  hint: string;
  onPress: () => void;
}

export function CertificationRow({ certification, hint, onPress }: Props) {
  const { t } = useTranslation('adminOps');
  const { name, status, nextDueAt, inProgress, fileUrl } = certification;
  const tone = toneOf(certification);
  const standing = t(`certifications.list.status.${status}`);
  // With no due date the formatted text is empty, and the dash keeps the line from ending after
  // its colon.
  const due = t('certifications.list.dueOn', { date: formatDueDate(nextDueAt) || '—' });
  const renewal = inProgress && t('certifications.list.inProgress');
  // Puts into words what the badges and the paperclip show. Parts that don't apply are falsy and
  // drop out before the join, which leaves "Pararrayos, Sin fecha, Vence: —" for a record without
  // date, renewal or file.
  const spoken = [name, standing, due, renewal, !!fileUrl && t('certifications.list.hasFile')];
  return (
    <Card
      variant="interactive"
      gap={SPACING.md}
      onPress={onPress}
      accessibilityLabel={spoken.filter(Boolean).join(', ')}
      accessibilityHint={hint}
      style={styles.row}
    >
      <View style={[styles.dot, { backgroundColor: VARIANT_COLORS[tone] }]} />
      <View style={styles.texts}>
        <CardHead title={name} lines={2}>
          <Badge text={standing} variant={tone} size="small" />
        </CardHead>
        <View style={styles.line}>
          <Text style={styles.due}>{due}</Text>
          {!!renewal && <Badge text={renewal} variant="info" size="small" />}
          {!!fileUrl && <Icon name="paperclip" size={16} color={COLORS.textSecondary} />}
        </View>
      </View>
      <Chevron />
    </Card>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center' },
  dot: { width: 10, height: 10, borderRadius: 5 },
  texts: { flex: 1, gap: SPACING.xs },
  line: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: SPACING.sm },
  due: TEXTS.small,
});

import { StyleSheet, Text, View } from 'react-native';
import type { ExecutedStep } from '../../../api/protocols';
import { COLORS, FONTS, SPACING, TYPOGRAPHY } from '../../../config/theme';
import { formatTime } from '../../../i18n/format';
import { useTranslation } from '../../../i18n/text';
import { Card } from '../../../kit/Card';
import { Icon } from '../../../kit/Icon';
import { IconLine } from '../../../kit/IconLine';
import { IconTile } from '../../../kit/IconTile';
import { Notice } from '../../../kit/Notice';
import { StepPhotos } from './StepPhotos';

interface Props {
  step: ExecutedStep;
  isLast: boolean;
  onPhoto: (path: string, caption: string) => void;
}

/** What the guard did at a step, on the line that leads through all of them. */
export function StepReview({ step, isLast, onPhoto }: Props) {
  const { t } = useTranslation('protocols');
  const { stepTitle, completedAt, selectedTransition, textInput, checkedItems = [], notes, photoUrls = [] } = step;
  return (
    <View style={styles.row}>
      <View style={styles.track}>
        <IconTile round icon="circle-check" color={COLORS.success} size={32} />
        {!isLast && <View style={styles.line} />}
      </View>
      <Card variant="outlined" gap={SPACING.sm} style={styles.card}>
        <View style={styles.head}>
          <Icon name="file-text" size={18} color={COLORS.textSecondary} />
          <Text style={styles.title}>{stepTitle}</Text>
          {!!completedAt && <Text style={styles.time}>{formatTime(completedAt)}</Text>}
        </View>
        {selectedTransition && (
          <View style={styles.head}>
            <Icon name="arrow-right" size={18} color={COLORS.accent} />
            <Text style={styles.text}>
              {t('executionDetail.decisionLabel')} <Text style={styles.decision}>{selectedTransition.label}</Text>
            </Text>
          </View>
        )}
        <IconLine icon="message-square">{textInput}</IconLine>
        {checkedItems.map((item, at) => (
          <IconLine key={at} icon="square-check" tone="success">
            {item}
          </IconLine>
        ))}
        {!!notes && <Notice tone="neutral" icon="sticky-note" title={t('executionDetail.notesLabel')} text={notes} />}
        {photoUrls.length > 0 && (
          <StepPhotos paths={photoUrls} stepTitle={stepTitle} onOpen={(path) => onPhoto(path, stepTitle)} />
        )}
      </Card>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: SPACING.md },
  track: { alignItems: 'center' },
  line: { flex: 1, width: 2, marginTop: SPACING.xs, marginBottom: -SPACING.sm, backgroundColor: COLORS.border },
  card: { flex: 1 },
  head: { flexDirection: 'row', alignItems: 'flex-start', gap: SPACING.sm },
  title: { ...TYPOGRAPHY.body, fontFamily: FONTS.semiBold, flex: 1, color: COLORS.text },
  time: { ...TYPOGRAPHY.bodySm, color: COLORS.textSecondary },
  text: { ...TYPOGRAPHY.bodySm, flex: 1, color: COLORS.textSecondary },
  decision: { fontFamily: FONTS.semiBold, color: COLORS.text },
});

import { StyleSheet, Text, View } from 'react-native';
import type { AIQuestion } from '../../../../api/ai';
import { COLORS, TYPOGRAPHY } from '../../../../config/theme';
import { formatDateTime } from '../../../../i18n/format';
import { useTranslation } from '../../../../i18n/text';
import { Detail, detailRow } from '../../Detail';

/** Who asked what, and when, or that it is answered. */
export function Asked({ question: { askedById, askedByUnit, createdAt, question, status } }: { question: AIQuestion }) {
  const { t } = useTranslation('adminOps');
  const when = formatDateTime(createdAt, { day: '2-digit', month: 'short', hour: '2-digit', minute: '2-digit' });
  return (
    <>
      <View style={detailRow}>
        <Detail icon="user">
          {askedById ? `${askedById.firstName} ${askedById.lastName}` : t('aiQuestions.resident')}
        </Detail>
        {status === 'ANSWERED' ? (
          <Detail icon="circle-check" tone="success">
            {t('aiQuestions.answeredBadge')}
          </Detail>
        ) : (
          !!when && <Detail icon="clock">{when}</Detail>
        )}
      </View>
      {!!askedByUnit && <Detail icon="building">{askedByUnit}</Detail>}
      <Text style={styles.question}>{question}</Text>
    </>
  );
}

const styles = StyleSheet.create({ question: { ...TYPOGRAPHY.bodyLg, color: COLORS.text } });

/*
 * Renders the head that pending and answered cards share: who asked and when, the unit, and the
 * question itself. It only reads the question and keeps no state.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { AIQuestion } from '@/api/ai';
import { fullNameOf } from '@/api/refs';
import { COLORS, SPACING, TYPOGRAPHY } from '@/config/theme';
import { formatMoment } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { IconLine } from '@/kit/IconLine';

/** A question with who asked it and when. An answered one has a check mark in place of the time. */
export function Asked({ question: { askedById, askedByUnit, createdAt, question, status } }: { question: AIQuestion }) {
  const { t } = useTranslation('adminOps');
  // The fragment adds no view of its own, so the row, the unit and the text are laid out by the
  // parent, next to its other children. A person without a name is called a resident, and any
  // status but `ANSWERED` shows the time.
  return (
    <>
      <View style={styles.details}>
        <IconLine icon="user">{fullNameOf(askedById) || t('aiQuestions.resident')}</IconLine>
        {status === 'ANSWERED' ? (
          <IconLine icon="circle-check" tone="success">
            {t('aiQuestions.answeredBadge')}
          </IconLine>
        ) : (
          <IconLine icon="clock">{formatMoment(createdAt)}</IconLine>
        )}
      </View>
      <IconLine icon="building">{askedByUnit}</IconLine>
      <Text style={styles.question}>{question}</Text>
    </>
  );
}

/**
 * The row wraps, so a long name moves the time or the badge to the next line.
 */
const styles = StyleSheet.create({
  details: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: SPACING.md },
  question: { ...TYPOGRAPHY.bodyLg, color: COLORS.text },
});

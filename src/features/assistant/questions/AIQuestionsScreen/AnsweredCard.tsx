/*
 * Shows the question through `Asked`, then the answer's text and files behind a coloured edge,
 * then whatever the caller passes as children. The list uses that last place for an unsent draft
 * that somebody else's answer has overtaken.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import type { AIQuestion } from '@/api/ai';
import { COLORS, SPACING, TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Card } from '@/kit/Card';
import { Attachments } from '@/kit/files/Attachments';
import { Asked } from './Asked';

/** A question with the administration's answer. */
export function AnsweredCard({ question, children }: { question: AIQuestion; children?: ReactNode }) {
  const { t } = useTranslation('adminOps');
  // A file with a missing or empty name gets a general one, which is also read out in its link's
  // label. Without `answerMedia` the list stays undefined.
  const files = question.answerMedia?.map((file) => ({
    ...file,
    originalName: file.originalName || t('aiQuestions.documentFallback'),
  }));
  // An answer may consist of files alone, so an empty text renders no line.
  return (
    <Card gap={SPACING.md}>
      <Asked question={question} />
      <View style={styles.answer}>
        {!!question.answer && <Text style={styles.text}>{question.answer}</Text>}
        <Attachments files={files} labelOf={(name) => t('aiQuestions.openAttachA11y', { name })} />
      </View>
      {children}
    </Card>
  );
}

const styles = StyleSheet.create({
  answer: { gap: SPACING.sm, paddingLeft: SPACING.md, borderLeftWidth: 3, borderLeftColor: COLORS.success },
  text: TEXTS.plain,
});

import { StyleSheet, Text, View } from 'react-native';
import type { AIQuestion } from '../../../../api/ai';
import { COLORS, SPACING, TYPOGRAPHY } from '../../../../config/theme';
import { Card } from '../../../../kit/Card';
import { Attachments } from '../../../../kit/files/Attachments';
import { Asked } from './Asked';

/** A question with what the administration said. */
export const AnsweredCard = ({ question }: { question: AIQuestion }) => (
  <Card gap={SPACING.md}>
    <Asked question={question} />
    <View style={styles.answer}>
      {!!question.answer && <Text style={styles.text}>{question.answer}</Text>}
      <Attachments files={question.answerMedia} />
    </View>
  </Card>
);

const styles = StyleSheet.create({
  answer: { gap: SPACING.sm, paddingLeft: SPACING.md, borderLeftWidth: 3, borderLeftColor: COLORS.success },
  text: { ...TYPOGRAPHY.body, color: COLORS.text },
});

/*
 * Renders the question with fields for text and files and a button to send them. The card holds no
 * state: the draft comes from `useAnswers`, each change goes back there, and the new draft returns
 * as props.
 */
import type { AIQuestion } from '@/api/ai';
import { SPACING } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { Card } from '@/kit/Card';
import { Input } from '@/kit/fields/Input';
import { FilesField } from '@/kit/files/FilesField';
import { Asked } from './Asked';
import type { Draft } from './useAnswers';

/**
 * The most files that one answer can carry.
 */
const MAX_FILES = 5;

interface Props {
  question: AIQuestion;
  draft: Draft;
  /**
   * True while this question's answer is on its way. Both fields are locked then, so the draft
   * can't drift from what was sent.
   */
  busy: boolean;
  /**
   * Gets only the part that changed, `{ text }` or `{ files }`. The receiver has to merge it, or
   * typing would drop the chosen files.
   */
  onChange: (changes: Partial<Draft>) => void;
  /**
   * Called for an empty draft too. The refusal comes back in `draft.refusal` and appears as the
   * text field's error.
   */
  onSend: () => void;
}

/** A question with the form for its answer. */
export function PendingCard({ question, draft, busy, onChange, onSend }: Props) {
  const { t } = useTranslation('adminOps');
  return (
    <Card gap={SPACING.md}>
      <Asked question={question} />
      <Input
        label={t('aiQuestions.answerLabel')}
        accessibilityLabel={`${t('aiQuestions.answerLabel')}: ${question.question}`}
        placeholder={t('aiQuestions.answerPlaceholder')}
        multiline
        maxLength={5000}
        autoCapitalize="sentences"
        value={draft.text}
        error={draft.refusal}
        disabled={busy}
        onChange={(text) => onChange({ text })}
      />
      <FilesField
        accessibilityLabel={t('aiQuestions.attach')}
        asList
        max={MAX_FILES}
        ways={[{ from: 'documents', title: t('aiQuestions.attach'), kinds: ['image', 'pdf'] }]}
        removeLabel={({ name }) => t('aiQuestions.removeAttachA11y', { name })}
        value={draft.files}
        disabled={busy}
        onChange={(files) => onChange({ files })}
      />
      <Button
        title={t('aiQuestions.sendAnswer')}
        accessibilityHint={question.question}
        icon="send"
        fullWidth
        loading={busy}
        onPress={onSend}
      />
    </Card>
  );
}

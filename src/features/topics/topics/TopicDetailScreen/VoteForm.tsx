import { StyleSheet, View } from 'react-native';
import { topicsAPI, type TopicVote } from '../../../../api/topics';
import { SPACING } from '../../../../config/theme';
import { useTranslation } from '../../../../i18n/text';
import { Button } from '../../../../kit/Button';
import { ButtonRow } from '../../../../kit/ButtonRow';
import { FieldGroup } from '../../../../kit/FieldGroup';
import { IconButton } from '../../../../kit/IconButton';
import { Input } from '../../../../kit/Input';
import { CardDialog } from '../../../../kit/Sheet';
import { useForm } from '../../../../kit/useForm';
import { useSendOnce } from '../../../../kit/useSendOnce';

interface Props {
  topicId: string;
  visible: boolean;
  onClose: () => void;
  /** Brings the new vote into the thread. */
  onCreated: () => Promise<void>;
}

interface Question {
  question: string;
  options: string[];
}

const blank = () => ({ question: '', options: [{ label: '' }, { label: '' }] });
const MIN_OPTIONS = 2;

/** Puts a question to the vote. What was typed is still there when the form is opened again. */
export function VoteForm({ topicId, visible, onClose, onCreated }: Props) {
  const { t } = useTranslation('topics');
  const create = useCreateVote(topicId);
  const labelsOf = (options: readonly { label: string }[]) =>
    options.map(({ label }) => label.trim()).filter((label) => label);
  const form = useForm(blank, {
    check: ({ question, options }) => ({
      question: !question.trim() && t('vote.needQuestion'),
      options: labelsOf(options).length < MIN_OPTIONS && t('vote.needOptions'),
    }),
    send: ({ question, options }) => create({ question: question.trim(), options: labelsOf(options) }),
    leave: false,
    done: async () => {
      onClose();
      form.fill(blank());
      await onCreated();
    },
    success: t('vote.created'),
    failure: t('detail.actionError'),
  });
  const close = () => {
    form.clear();
    onClose();
  };

  const { ref, error } = form.field('options');
  const options = form.entries('options');
  return (
    <CardDialog
      visible={visible}
      onClose={close}
      busy={form.busy}
      title={t('vote.create')}
      footer={
        <ButtonRow
          buttons={[
            { title: t('vote.cancel'), variant: 'outline', disabled: form.busy, onPress: close },
            { title: t('vote.create'), loading: form.busy, onPress: form.submit },
          ]}
        />
      }
    >
      <Input
        {...form.field('question')}
        label={t('vote.question')}
        placeholder={t('vote.questionPlaceholder')}
        required
        autoFocus
        maxLength={500}
        autoCapitalize="sentences"
      />
      <FieldGroup ref={ref} label={t('vote.options')} required error={error} role="group" layout={styles.options}>
        {options.map((option, at) => (
          <View key={option.key} style={styles.option}>
            <View style={styles.field}>
              <Input
                {...option.field('label')}
                placeholder={t('vote.optionPlaceholder', { n: at + 1 })}
                accessibilityLabel={t('vote.optionPlaceholder', { n: at + 1 })}
                maxLength={200}
                autoCapitalize="sentences"
              />
            </View>
            {options.length > MIN_OPTIONS && (
              <IconButton
                icon="x"
                variant="ghost"
                accessibilityLabel={t('vote.removeOption', { n: at + 1 })}
                disabled={form.busy}
                onPress={option.remove}
              />
            )}
          </View>
        ))}
      </FieldGroup>
      <Button
        title={t('vote.addOption')}
        icon="plus"
        variant="text"
        size="small"
        disabled={form.busy}
        onPress={() => form.add('options', { label: '' })}
      />
    </CardDialog>
  );
}

/** A vote has no time of its own: that of its message tells when it was opened. */
function useCreateVote(topicId: string) {
  return useSendOnce<Question, { _id: string; sentAt?: string } & Question, void>({
    kind: `vote ${topicId}`,
    send: async ({ question, options }) => void (await topicsAPI.createVote(topicId, question, options)),
    list: async () => {
      const { messages, votes = [] } = await topicsAPI.getMessages(topicId);
      return votes.map(({ _id, question, options }: TopicVote) => ({
        _id,
        question,
        options: options.map(({ label }) => label),
        sentAt: messages.find(({ voteId }) => voteId === _id)?.sentAt,
      }));
    },
    isSame: (one, other) => one.question === other.question && one.options.join('\n') === other.options.join('\n'),
    madeAt: ({ sentAt }) => sentAt,
  });
}

const styles = StyleSheet.create({
  options: { gap: SPACING.sm },
  option: { flexDirection: 'row', alignItems: 'center' },
  field: { flex: 1 },
});

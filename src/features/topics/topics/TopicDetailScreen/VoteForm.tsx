/*
 * Collects a question and its options in a dialog and creates a vote from them. The form holds
 * each option as an object with a label, while the API and the comparison of votes work with plain
 * strings, so the values are converted when they are sent. `useCreateVote` gives `useSendOnce` the
 * means to send a vote, to list the topic's votes and to recognise the sent one among them.
 */
import { topicsAPI, type TopicVote } from '@/api/topics';
import { useTranslation } from '@/i18n/text';
import { Input } from '@/kit/fields/Input';
import { OptionFields } from '@/kit/fields/OptionFields';
import { labelsOf, wrongOptions } from '@/kit/fields/options';
import { FormDialog } from '@/kit/forms/FormDialog';
import { useForm } from '@/kit/forms/useForm';
import { useSendOnce } from '@/kit/forms/useSendOnce';

interface Props {
  topicId: string;
  visible: boolean;
  onClose: () => void;
  /** Reloads the thread with the new vote. */
  onCreated: () => Promise<void>;
}

/**
 * The shape in which a vote is sent and compared, with options as bare labels.
 */
interface Question {
  question: string;
  options: string[];
}

/**
 * A function, so that each use gets its own objects: once for the start of the form and again
 * after a vote was created. It begins with two empty options.
 */
const blank = () => ({ question: '', options: [{ label: '' }, { label: '' }] });

/** The form of a new vote. It keeps what was typed when it is closed and opened again. */
export function VoteForm({ topicId, visible, onClose, onCreated }: Props) {
  const { t } = useTranslation('topics');
  const create = useCreateVote(topicId);
  const form = useForm(blank, {
    // Each entry is either false or the message to show: a question of blanks alone trims to an
    // empty string and gets the message.
    check: ({ question, options }) => ({
      question: !question.trim() && t('vote.needQuestion'),
      options: wrongOptions(options, t('vote.needOptions')),
    }),
    send: ({ question, options }) => create({ question: question.trim(), options: labelsOf(options) }),
    leave: false,
    about: ({ question }) => question,
    // The dialog is closed and emptied before the reload is awaited, so a slow or failed reload
    // doesn't leave a created vote standing in the form to be sent again.
    done: async () => {
      onClose();
      form.fill(blank());
      await onCreated();
    },
    success: t('vote.created'),
    failure: t('detail.actionError'),
  });
  // Unlike `done`, this doesn't fill the form with `blank()`: leaving the dialog is no reason to
  // lose the draft.
  const close = () => {
    form.clear();
    onClose();
  };

  return (
    <FormDialog
      form={form}
      visible={visible}
      title={t('vote.create')}
      submit={t('vote.create')}
      cancel={t('vote.cancel')}
      onClose={close}
    >
      <Input
        {...form.field('question')}
        label={t('vote.question')}
        placeholder={t('vote.questionPlaceholder')}
        required
        autoFocus
        autoCapitalize="sentences"
      />
      <OptionFields
        {...form.field('options')}
        options={form.entries('options')}
        label={t('vote.options')}
        nameOf={(n) => t('vote.optionPlaceholder', { n })}
        removeLabel={(n) => t('vote.removeOption', { n })}
        addLabel={t('vote.addOption')}
        onAdd={() => form.add('options', { label: '' })}
      />
    </FormDialog>
  );
}

/** Votes don't say when they were created: the time of their message in the thread does. */
function useCreateVote(topicId: string) {
  return useSendOnce<Question, { _id: string; sentAt?: string } & Question, void>({
    kind: `vote ${topicId}`,
    // `void` drops the API's answer, as the new vote reaches the page through `onCreated` instead.
    send: async ({ question, options }) => void (await topicsAPI.createVote(topicId, question, options)),
    // Joins each vote with the message that carries its id in `voteId`. A vote without such a
    // message gets an undefined `sentAt`.
    list: async () => {
      const { messages = [], votes = [] } = await topicsAPI.getMessages(topicId);
      return votes.map(({ _id, question, options }: TopicVote) => ({
        _id,
        question,
        options: options.map(({ label }) => label),
        sentAt: messages.find(({ voteId }) => voteId === _id)?.sentAt,
      }));
    },
    // The order of the options counts: "Yes", "No" joins to a different string than "No", "Yes",
    // so these are two different votes.
    isSame: (vote, sent) => vote.question === sent.question && vote.options.join('\n') === sent.options.join('\n'),
    madeAt: ({ sentAt }) => sentAt,
    nameOf: ({ question }) => question,
  });
}

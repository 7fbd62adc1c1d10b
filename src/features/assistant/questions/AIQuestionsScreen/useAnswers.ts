import { useState } from 'react';
import { aiAPI, type AIQuestion } from '../../../../api/ai';
import type { FilePart } from '../../../../api/multipart';
import { useTranslation } from '../../../../i18n/text';
import { afterLostAnswer } from '../../../../kit/lostAnswer';
import { useAction } from '../../../../kit/useAction';
import { useUnsavedChanges } from '../../../../kit/useUnsavedChanges';

export interface Draft {
  text: string;
  files: readonly FilePart[];
  /** What keeps it from being sent. */
  refusal?: string;
}
const EMPTY: Draft = { text: '', files: [] };

/** What is written to each question, until it is sent: lists come and go meanwhile. */
export function useAnswers(sent: () => Promise<unknown>) {
  const { t } = useTranslation('adminOps');
  const [drafts, setDrafts] = useState<Readonly<Record<string, Draft>>>({});
  const draftOf = (id: string) => drafts[id] ?? EMPTY;
  const edit = (id: string, changes: Partial<Draft>) =>
    setDrafts((all) => ({ ...all, [id]: { ...EMPTY, ...all[id], refusal: undefined, ...changes } }));

  const send = useAction(
    ({ _id }: AIQuestion, text: string, files: readonly FilePart[]) => {
      const hasArrived = async () =>
        (await aiAPI.getQuestions('ANSWERED')).questions.some((each) => each._id === _id && each.answer === text);
      return aiAPI.answerQuestion(_id, text, [...files]).catch(afterLostAnswer(hasArrived));
    },
    {
      busyKey: ({ _id }) => _id,
      about: ({ question }) => question,
      failure: t('aiQuestions.alerts.sendError'),
      success: t('aiQuestions.alerts.sentToast'),
      done: (_, { _id }) => {
        setDrafts(({ [_id]: gone, ...others }) => others);
        return sent();
      },
    },
  );

  useUnsavedChanges(
    Object.entries(drafts).some(([id, { text, files }]) => !send.isBusy(id) && (!!text.trim() || files.length > 0)),
  );

  return {
    draftOf,
    edit,
    isSending: send.isBusy,
    submit: (question: AIQuestion) => {
      const { text, files } = draftOf(question._id);
      if (text.trim() || files.length) void send.run(question, text.trim(), files);
      else edit(question._id, { refusal: t('aiQuestions.emptyAnswerError') });
    },
  };
}

/*
 * Keeps one draft per question and sends each by itself. `edit` changes a draft, `submit` either
 * sends it or marks it as refused, and success removes it before the questions are reloaded.
 * Drafts that haven't been sent also count as unsaved changes.
 */
import { useState } from 'react';
import { aiAPI, type AIQuestion } from '@/api/ai';
import type { FilePart } from '@/api/multipart';
import { useTranslation } from '@/i18n/text';
import { afterLostAnswer } from '@/kit/forms/lostAnswer';
import { useAction } from '@/kit/forms/useAction';
import { useUnsavedChanges } from '@/kit/forms/useUnsavedChanges';
import type { AsyncData } from '@/kit/loading/useAsyncData';

export interface Draft {
  text: string;
  files: readonly FilePart[];
  /** Why the last press didn't send it. */
  refusal?: string;
}
/**
 * Stands in for a question without a draft and is shared by all of them, so it must not be
 * mutated.
 */
const EMPTY: Draft = { text: '', files: [] };

/** The unsent answers, by question. They outlive reloads of the list. */
export function useAnswers({ data: questions, reloadQuietly }: AsyncData<AIQuestion[]>) {
  const { t } = useTranslation('adminOps');
  const [drafts, setDrafts] = useState<Readonly<Record<string, Draft>>>({});
  const draftOf = (id: string) => drafts[id] ?? EMPTY;
  // The order matters: the old draft fills in what `changes` leaves out, and its refusal is
  // dropped unless `changes` brings a new one. Typing after a refusal thus clears the message.
  const edit = (id: string, changes: Partial<Draft>) =>
    setDrafts((all) => ({ ...all, [id]: { ...EMPTY, ...all[id], refusal: undefined, ...changes } }));

  const send = useAction(
    ({ _id }: AIQuestion, text: string, files: readonly FilePart[]) => {
      // Asked when the response was lost: the answer has arrived if this question is now answered
      // with the same text. The files aren't compared.
      const hasArrived = async () =>
        (await aiAPI.getQuestions('ANSWERED')).questions?.some((each) => each._id === _id && each.answer === text);
      return aiAPI.answerQuestion(_id, text, [...files]).catch(afterLostAnswer(hasArrived));
    },
    {
      // Busy by question, so several answers can be on their way at once.
      busyKey: ({ _id }) => _id,
      about: ({ question }) => question,
      failure: t('aiQuestions.alerts.sendError'),
      success: t('aiQuestions.alerts.sentToast'),
      done: (_, { _id }) => {
        // Drops this question's draft and keeps the others. It goes before the reload, so the
        // answered question doesn't come back with a draft beside it.
        setDrafts(({ [_id]: gone, ...others }) => others);
        return reloadQuietly();
      },
    },
  );

  // Files alone make an answer; blanks alone don't.
  const hasText = ({ text, files }: Draft) => !!text.trim() || files.length > 0;
  /** Also where somebody else has answered since. After a lost response, the server's answer may be this very one. */
  const isUnsent = ({ _id, answer }: AIQuestion) =>
    hasText(draftOf(_id)) && !send.isBusy(_id) && answer !== draftOf(_id).text.trim();
  useUnsavedChanges(questions.some(isUnsent));

  return {
    draftOf,
    isUnsent,
    edit,
    // Empties the draft instead of removing its key, which is the same to `hasText`.
    discard: (id: string) => edit(id, EMPTY),
    isSending: send.isBusy,
    submit: (question: AIQuestion) => {
      const draft = draftOf(question._id);
      // The text is trimmed here, so `hasArrived` and `isUnsent` compare what was really sent.
      if (hasText(draft)) void send.run(question, draft.text.trim(), draft.files);
      else edit(question._id, { refusal: t('aiQuestions.emptyAnswerError') });
    },
  };
}

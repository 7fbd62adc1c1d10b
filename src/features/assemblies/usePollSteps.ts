/*
 * Gives a page one action that opens or closes a poll of an assembly: a question first, then the
 * API call that the step names, then the message about how it went. LEADS_TO pairs each step with
 * the status it produces, so that a lost response can be settled by reading the polls again.
 */
import { assemblyAPI, type Poll } from '@/api/assembly';
import { useTranslation } from '@/i18n/text';
import { afterLostAnswer } from '@/kit/forms/lostAnswer';
import { useAction } from '@/kit/forms/useAction';

/**
 * The keys are also method names of assemblyAPI and parts of text keys, so renaming one touches
 * all three.
 */
const LEADS_TO = { openPoll: 'OPEN', closePoll: 'CLOSED' } as const;
export type PollStep = keyof typeof LEADS_TO;

interface Options {
  /** The page whose texts are used: the assembly's own, or the live screen. */
  page: 'detail' | 'live';
  done: (poll?: Poll) => unknown;
}

/** Opens and closes polls, after a question. After a lost response, the server's status decides. */
export function usePollSteps(assemblyId: string, { page, done }: Options) {
  const { t } = useTranslation('assemblies');
  return useAction(
    (step: PollStep, { _id }: Poll) =>
      assemblyAPI[step](assemblyId, _id)
        .then(({ poll }) => poll)
        .catch(
          afterLostAnswer(async () => {
            const { polls = [] } = await assemblyAPI.getPolls(assemblyId);
            // After a lost closePoll, a poll that still says 'OPEN' isn't found, and the result is
            // undefined.
            return polls.find((poll) => poll._id === _id && poll.status === LEADS_TO[step]);
          }),
        ),
    {
      busyKey: (_, poll) => poll._id,
      ask: (step) =>
        step === 'openPoll'
          ? {
              title: t('detail.confirmOpenPollTitle'),
              message: t('detail.confirmOpenPollMsg'),
              confirmText: t('detail.openPollConfirm'),
            }
          : {
              title: t(`${page}.confirmClosePollTitle`),
              message: t(`${page}.confirmClosePollMsg`),
              confirmText: t('detail.closePollConfirm'),
              destructive: true,
            },
      about: (_, { title }) => title,
      done,
      success: (_, step) => t(`detail.${step}Done`),
      failure: ({ said }, step) => said ?? t(`${page}.${step}Error`),
    },
  );
}

import { assemblyAPI, type Poll } from '../../../api/assembly';
import { useTranslation } from '../../../i18n/text';
import { serverMessage } from '../../../kit/asyncDataError';
import { afterLostAnswer } from '../../../kit/lostAnswer';
import { useAction } from '../../../kit/useAction';
import { loadDetail, type Detail } from './detail';

/** What a manager does to an assembly or one of its votes. Its texts have these names, too. */
const STEPS = {
  convene: { title: 'Convene', confirm: 'convene', send: assemblyAPI.convene, leadsTo: 'CONVENED' },
  start: { title: 'Start', confirm: 'start', send: assemblyAPI.start, leadsTo: 'IN_PROGRESS' },
  end: { title: 'End', confirm: 'end', send: assemblyAPI.end, leadsTo: 'COMPLETED' },
  openPoll: { title: 'OpenPoll', confirm: 'openPollConfirm', send: assemblyAPI.openPoll, leadsTo: 'OPEN' },
  closePoll: { title: 'ClosePoll', confirm: 'closePollConfirm', send: assemblyAPI.closePoll, leadsTo: 'CLOSED' },
} as const;
export type Step = keyof typeof STEPS;

const FINAL: readonly Step[] = ['end', 'closePoll'];

const statusIn = ({ assembly, polls }: Detail, poll?: Poll) =>
  poll ? polls.find(({ _id }) => _id === poll._id)?.status : assembly.status;

/** Each step is asked about first. One whose answer got lost is a success if the server has taken it. */
export function useSteps(assemblyId: string, reload: () => unknown) {
  const { t } = useTranslation('assemblies');
  const { run, isBusy } = useAction<[step: Step, poll?: Poll], void>(
    async (step, poll) => {
      const { send, leadsTo } = STEPS[step];
      try {
        await send(assemblyId, poll?._id ?? '');
      } catch (failure) {
        const look = async () => statusIn(await loadDetail(assemblyId, true), poll) === leadsTo || undefined;
        await afterLostAnswer(failure, look);
      }
    },
    {
      busyKey: (step, poll) => poll?._id ?? step,
      ask: (step) => ({
        title: t(`detail.confirm${STEPS[step].title}Title`),
        message: t(`detail.confirm${STEPS[step].title}Msg`),
        confirmText: t(`detail.${STEPS[step].confirm}`),
        destructive: FINAL.includes(step),
      }),
      success: (_, step) => t(`detail.${step}Done`),
      failure: ({ cause }, step) => {
        void reload(); // somebody else may have been faster
        return serverMessage(cause) ?? t(`detail.${step}Error`);
      },
      done: reload,
    },
  );
  return { run, isBusy };
}
export type Steps = ReturnType<typeof useSteps>;

import { assemblyAPI, type Assembly } from '@/api/assembly';
import { useTranslation } from '@/i18n/text';
import { afterLostAnswer } from '@/kit/forms/lostAnswer';
import { useAction } from '@/kit/forms/useAction';

/** The steps from draft to end, with the status that each leads to and the part of its texts' keys. */
const STEPS = {
  convene: { texts: 'Convene', leadsTo: 'CONVENED' },
  start: { texts: 'Start', leadsTo: 'IN_PROGRESS' },
  end: { texts: 'End', leadsTo: 'COMPLETED' },
} as const;
type Step = keyof typeof STEPS;

/** Takes an assembly to its next status, after a question. After a lost response, the server's status decides. */
export function useSteps({ _id: assemblyId, title }: Assembly, reload: () => unknown) {
  const { t } = useTranslation('assemblies');
  return useAction(
    (step: Step) =>
      assemblyAPI[step](assemblyId).catch(
        afterLostAnswer(async () => {
          const { assembly } = await assemblyAPI.getById(assemblyId);
          return assembly.status === STEPS[step].leadsTo;
        }),
      ),
    {
      busyKey: (step) => step,
      ask: (step) => ({
        title: t(`detail.confirm${STEPS[step].texts}Title`),
        message: t(`detail.confirm${STEPS[step].texts}Msg`),
        confirmText: t(`detail.${step}`),
        destructive: step === 'end',
      }),
      about: () => title,
      success: (_, step) => t(`detail.${step}Done`),
      failure: ({ said }, step) => said ?? t(`detail.${step}Error`),
      done: reload,
    },
  );
}

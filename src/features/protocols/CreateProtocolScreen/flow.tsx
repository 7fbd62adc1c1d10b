import { createContext, startTransition, useContext, useEffect, useMemo, useState, type ReactNode } from 'react';
import type { ProtocolStep } from '@/api/protocols';
import { useTranslation, type Translate } from '@/i18n/text';
import { unreachableStepIds } from './stepGraph';

interface Flow {
  steps: readonly ProtocolStep[];
  /** Every step, as a choice of where to go on. */
  choices: readonly { value: string; label: string }[];
  nameOf: (stepId: string | null | undefined) => string | undefined;
  /** The steps that nothing leads to. */
  lost: ReadonlySet<string>;
}

function flowOf(steps: readonly ProtocolStep[], t: Translate<'protocols'>): Flow {
  const choices = steps.map((step, place) => {
    const number = place + 1;
    const title = step.title.trim();
    const label = title ? t('create.stepOption', { number, title }) : t('create.stepLabel', { number });
    return { value: step.stepId, label };
  });
  const names = new Map(choices.map(({ value, label }) => [value, label]));
  return {
    steps,
    choices,
    nameOf: (stepId) => (stepId ? names.get(stepId) : undefined),
    lost: new Set(unreachableStepIds(steps)),
  };
}

const FlowContext = createContext<Flow>({ steps: [], choices: [], nameOf: () => undefined, lost: new Set() });

/**
 * Provides the steps and their names to whatever refers to them. With hundreds of steps, that re-renders a moment after
 * a letter was typed: the letter itself shows at once.
 */
export function FlowOf({ steps, children }: { steps: readonly ProtocolStep[]; children: ReactNode }) {
  const { t } = useTranslation('protocols');
  const [delayed, setDelayed] = useState(steps);
  useEffect(() => {
    // Even a transition delays the next paint if it starts at once.
    const timer = setTimeout(() => startTransition(() => setDelayed(steps)), 150);
    return () => clearTimeout(timer);
  }, [steps]);
  const flow = useMemo(() => flowOf(delayed, t), [delayed, t]);
  return <FlowContext value={flow}>{children}</FlowContext>;
}

export const useFlow = () => useContext(FlowContext);

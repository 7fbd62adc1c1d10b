import { createContext, useContext, useDeferredValue, useMemo, type ReactNode } from 'react';
import type { ProtocolStep } from '../../../api/protocols';
import { useTranslation, type Translate } from '../../../i18n/text';

interface Names {
  /** Every step, as a choice of where to go on. */
  choices: readonly { value: string; label: string }[];
  nameOf: (stepId: string | null | undefined) => string | undefined;
}

const namesOf = (steps: readonly ProtocolStep[], t: Translate<'protocols'>): Names => {
  const choices = steps.map(({ stepId, title }, place) => {
    const number = place + 1;
    const name = title.trim();
    return {
      value: stepId,
      label: name ? t('create.stepOption', { number, title: name }) : t('create.stepLabel', { number }),
    };
  });
  const names = new Map(choices.map(({ value, label }) => [value, label]));
  return { choices, nameOf: (stepId) => (stepId ? names.get(stepId) : undefined) };
};

const StepNames = createContext<Names>({ choices: [], nameOf: () => undefined });

/** What the steps are called, for all that leads to them. In a long protocol that follows the typing a moment later. */
export function NamedSteps({ steps, children }: { steps: readonly ProtocolStep[]; children: ReactNode }) {
  const { t } = useTranslation('protocols');
  const settled = useDeferredValue(steps);
  const names = useMemo(() => namesOf(settled, t), [settled, t]);
  return <StepNames value={names}>{children}</StepNames>;
}

export const useStepNames = () => useContext(StepNames);

import { StepType } from '@/api/enums';
import type { ProtocolStep, StepTransition } from '@/api/protocols';

// The ways between a protocol's steps, kept coherent while steps are added, removed, moved and changed. A target of null
// is the protocol's end. What doesn't change stays the same object, so that a long form re-renders only what does.

type Steps = readonly ProtocolStep[];
type Target = StepTransition['nextStepId'] | undefined;

/** The step that follows in the list. */
export const nextIdAt = (steps: Steps, position: number) =>
  position < 0 ? null : (steps[position + 1]?.stepId ?? null);

export const way = (label: string, nextStepId: string | null): StepTransition => ({
  label,
  nextStepId,
  style: 'default',
});

const placesOf = (steps: Steps) => new Map(steps.map(({ stepId }, place) => [stepId, place]));

/**
 * The ways after one step was added at the end, removed, or swapped with its neighbour. Steps follow the order, the
 * options of a decision stay where they were aimed, and what led to a removed step leads to the one after it.
 */
export function relinkSteps(before: Steps, after: Steps): ProtocolStep[] {
  const [old, now] = [placesOf(before), placesOf(after)];

  const survivorAfter = (stepId: string) => {
    const place = old.get(stepId);
    return place === undefined ? null : (before.slice(place).find((step) => now.has(step.stepId))?.stepId ?? null);
  };

  return after.map((step, place) => {
    const { stepId, type } = step;
    const next = nextIdAt(after, place);
    const settle = (target: Target): Target => {
      const leadsOn = !!target && now.has(target);
      if (!old.has(stepId)) return leadsOn ? target : next;
      if (type !== StepType.DECISION && target === nextIdAt(before, old.get(stepId)!)) return next;
      if (target === stepId) return next;
      if (!target || leadsOn) return target;
      const survivor = survivorAfter(target);
      return survivor === stepId ? next : survivor;
    };
    const transitions = step.transitions.map((each) => {
      const nextStepId = settle(each.nextStepId);
      return nextStepId === each.nextStepId ? each : { ...each, nextStepId: nextStepId! };
    });
    return transitions.every((each, at) => each === step.transitions[at]) ? step : { ...step, transitions };
  });
}

interface Labels {
  continueLabel: string;
  option1: string;
  option2: string;
}

/** A decision begins with two options and leaves one way on. Points of a checklist stay, should it become one again. */
export function retypeStep(step: ProtocolStep, type: StepType, target: string | null, labels: Labels): ProtocolStep {
  const becomesDecision = type === StepType.DECISION;
  const { continueLabel, option1, option2 } = labels;
  return {
    ...step,
    type,
    ...(becomesDecision !== (step.type === StepType.DECISION) && {
      transitions: (becomesDecision ? [option1, option2] : [continueLabel]).map((label) => way(label, target)),
    }),
    ...(type === StepType.CHECKLIST && !step.checklistItems?.length && { checklistItems: [''] }),
  };
}

/** The steps that no way from the first one leads to. */
export function unreachableStepIds(steps: Steps): string[] {
  const byId = new Map(steps.map((step) => [step.stepId, step]));
  const reached = new Set(steps.slice(0, 1));
  // Iterating over a Set also visits what is added meanwhile.
  for (const { transitions } of reached) {
    for (const { nextStepId } of transitions) {
      const next = nextStepId && byId.get(nextStepId);
      if (next) reached.add(next);
    }
  }
  return steps.filter((step) => !reached.has(step)).map(({ stepId }) => stepId);
}

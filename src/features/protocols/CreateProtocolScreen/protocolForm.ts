/*
 * Turns a stored protocol into the values that a form edits, and those values back into the fields
 * that are sent. formOf puts the start step first and fieldsOf takes startStepId from the first
 * step, so in between the order of the list alone says where a run begins. restructured and
 * swapped change that order. fieldsOf needs at least one step, which checkProtocol demands.
 */
import { ProtocolCategory, StepType } from '@/api/enums';
import type { Protocol, ProtocolFields, ProtocolStep } from '@/api/protocols';
import type { Translate } from '@/i18n/text';
import { withKeyOf, type FormErrors } from '@/kit/forms/useForm';
import { relinkSteps, way } from './stepGraph';

export interface ProtocolForm {
  name: string;
  description: string;
  category: ProtocolCategory;
  steps: ProtocolStep[];
}

const generateStepId = () => `step-${Math.random().toString(36).slice(2, 10)}`;

/**
 * Its only way aims at null, the end, until relinkSteps points it to the step that follows it in
 * the list, if there is one.
 */
export const newStep = (continueLabel: string): ProtocolStep => ({
  stepId: generateStepId(),
  title: '',
  instructions: '',
  type: StepType.INSTRUCTION,
  transitions: [way(continueLabel, null)],
  allowPhoto: true,
  allowNotes: true,
});

export const newProtocol = (continueLabel: string): ProtocolForm => ({
  name: '',
  description: '',
  category: ProtocolCategory.DAILY,
  steps: [newStep(continueLabel)],
});

/** In the form, as in what it stores, the first step is where every run begins. */
export function formOf({ name = '', description = '', category, steps = [], startStepId }: Protocol): ProtocolForm {
  // With steps A, B, C and start B the form gets B, A, C. If no step has that id, the stored order
  // stays.
  const isStart = ({ stepId }: ProtocolStep) => stepId === startStepId;
  const start = steps.find(isStart);
  return {
    name,
    description,
    category,
    steps: (start ? [start, ...steps.filter((step) => step !== start)] : steps).map((step) => ({
      ...step,
      transitions: step.transitions ?? [],
    })),
  };
}

/** The steps in their new order, with the ways between them mended. Each keeps its key, and so its mounted fields. */
export const restructured = (before: readonly ProtocolStep[], after: readonly ProtocolStep[]): ProtocolStep[] =>
  relinkSteps(before, after).map((step, place) => {
    // relinkSteps maps `after` one to one, so the same place holds the same step in both lists.
    const was = after[place];
    if (step === was) return step;
    // Ways are mended in place, never added or dropped, so `at` pairs each one with the object
    // whose key it takes over.
    const transitions = step.transitions.map((each, at) => withKeyOf(was.transitions[at], each));
    return withKeyOf(was, { ...step, transitions });
  });

/** A step and its neighbour change places. The first stays where it is when it is moved up, the last when moved down. */
export const swapped = <Step>(steps: readonly Step[], place: number, by: -1 | 1): Step[] =>
  steps.map((step, at) => (at === place ? (steps[place + by] ?? step) : at === place + by ? steps[place] : step));

/**
 * The result mirrors the form: one entry per step at its own index, or a single message when there
 * are no steps. Texts of mere spaces count as missing, since fieldsOf would trim them to nothing.
 * Labels matter for decisions only.
 */
export const checkProtocol = ({ name, steps }: ProtocolForm, t: Translate<'protocols'>): FormErrors<ProtocolForm> => ({
  name: !name.trim() && t('create.validationNameRequired'),
  steps: steps.length
    ? steps.map(({ title, type, transitions }) => ({
        title: !title.trim() && t('create.validationStepTitleRequired'),
        ...(type === StepType.DECISION && {
          transitions: transitions.map(({ label }) => ({ label: !label.trim() && t('create.validationOptionLabel') })),
        }),
      }))
    : t('create.validationMinStep'),
});

/**
 * Blank points of a checklist are dropped: ['Valve ', ' '] is sent as ['Valve']. Points left on a
 * step of another type go along unchanged.
 */
export const fieldsOf = ({ name, description, category, steps }: ProtocolForm): ProtocolFields => ({
  name: name.trim(),
  description: description.trim(),
  category,
  steps: steps.map((step) => ({
    ...step,
    title: step.title.trim(),
    instructions: (step.instructions ?? '').trim(),
    transitions: step.transitions.map((each) => ({ ...each, label: each.label.trim() })),
    ...(step.type === StepType.CHECKLIST && {
      checklistItems: (step.checklistItems ?? []).map((item) => item.trim()).filter(Boolean),
    }),
  })),
  startStepId: steps[0].stepId,
});

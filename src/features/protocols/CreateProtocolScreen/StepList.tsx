import { startTransition, useCallback, useOptimistic, useRef } from 'react';
import { StyleSheet, View, type ViewInstance } from 'react-native';
import type { ProtocolStep } from '@/api/protocols';
import { SPACING } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { confirm, toast } from '@/kit/feedback';
import type { FormEntry, FormPart } from '@/kit/forms/useForm';
import { useLatest } from '@/kit/useLatest';
import type { Sight } from './InSight';
import { blocks } from './laidOutInSight';
import { nextIdAt } from './stepGraph';
import { restructured, swapped, type ProtocolForm } from './protocolForm';
import { StepCard } from './StepCard';

interface Props {
  steps: readonly FormEntry<ProtocolStep>[];
  edit: FormPart<ProtocolForm>['edit'];
  /** The step that was added last. */
  added: string;
  sight: Sight;
}

/** How far below its place in the list a step is shown. Once it is rendered at another place, that no longer holds. */
interface Shift {
  place: number;
  by: number;
}
const NO_SHIFTS: ReadonlyMap<string, Shift> = new Map();
const shiftAt = (place: number, shift: Shift | undefined) => (shift?.place === place ? shift.by : 0);

/**
 * A moved step trades places with its neighbour at once, but is only shifted there: rendering hundreds of steps in their
 * new order, with their new numbers, takes longer and follows as a transition.
 */
export function StepList({ steps, edit, added, sight }: Props) {
  const { t } = useTranslation('protocols');
  const list = useRef<ViewInstance>(null);
  const latest = useLatest(steps);
  const placeOf = useCallback(
    (stepId: string) => latest.current.findIndex(({ values }) => values.stepId === stepId),
    [latest],
  );
  const nextOf = useCallback(
    (stepId: string) =>
      nextIdAt(
        latest.current.map(({ values }) => values),
        placeOf(stepId),
      ),
    [latest, placeOf],
  );
  const [shifts, shift] = useOptimistic(NO_SHIFTS, (earlier, more: [stepId: string, shift: Shift][]) => {
    const sums = more.map(([id, { place, by }]) => [id, { place, by: by + shiftAt(place, earlier.get(id)) }] as const);
    return new Map([...earlier, ...sums]);
  });
  const move = useCallback(
    (stepId: string, by: -1 | 1) =>
      startTransition(() => {
        let passed: string | undefined;
        edit('steps', (steps) => {
          const place = steps.findIndex((step) => step.stepId === stepId);
          passed = steps[place + by]?.stepId;
          return restructured(steps, swapped(steps, place, by));
        });
        if (!passed) return; // a quick second press on the first or last step
        // Under Jest, elements have no height.
        const heightOf = (id: string) => list.current?.children?.[placeOf(id)]?.getBoundingClientRect?.().height ?? 0;
        shift([
          [stepId, { place: placeOf(stepId), by: by * heightOf(passed) }],
          [passed, { place: placeOf(passed), by: -by * heightOf(stepId) }],
        ]);
      }),
    [edit, placeOf, shift],
  );
  const remove = useCallback(
    async (stepId: string) => {
      if (latest.current.length === 1) return toast.error(t('create.validationMinStep'));
      const yes = await confirm({
        title: t('create.removeStepTitle', { number: placeOf(stepId) + 1 }),
        message: t('create.removeStepMessage'),
        confirmText: t('create.removeStepConfirm'),
        destructive: true,
      });
      if (!yes) return;
      edit('steps', (steps) =>
        restructured(
          steps,
          steps.filter((step) => step.stepId !== stepId),
        ),
      );
    },
    [latest, placeOf, edit, t],
  );
  return (
    <View ref={list} style={[blocks, styles.list]}>
      {steps.map((step, place) => (
        <StepCard
          key={step.key}
          sight={sight}
          step={step}
          place={place}
          shift={shiftAt(place, shifts.get(step.values.stepId))}
          isLast={place === steps.length - 1}
          nextOf={nextOf}
          isNew={step.values.stepId === added}
          onMove={move}
          onRemove={remove}
        />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  // The gap is part of each card, also of the first, so that a card keeps its height when it moves.
  list: { marginTop: -SPACING.lg },
});

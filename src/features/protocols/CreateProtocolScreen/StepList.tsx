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
  steps: Steps;
  edit: FormPart<ProtocolForm>['edit'];
  /** The step that was added last. */
  added: string;
  sight: Sight;
}

type Steps = readonly FormEntry<ProtocolStep>[];
/** How high each step stands on the page, by its key. */
type Heights = ReadonlyMap<string, number>;

/**
 * A moved step is seen in its new place at once. At first it is only shifted there: that the page is laid out anew, and
 * all else that a move changes, follows a moment later.
 */
export function StepList({ steps, edit, added, sight }: Props) {
  const { t } = useTranslation('protocols');
  const list = useRef<ViewInstance>(null);
  const [seen, see] = useOptimistic(
    { order: steps, heights: new Map() as Heights },
    ({ order }, { place, by, heights }: { place: number; by: -1 | 1; heights: Heights }) => ({
      order: swapped(order, place, by),
      heights,
    }),
  );
  const latest = useLatest(steps);
  const nextOf = useCallback(
    (stepId: string) => {
      const steps = latest.current.map(({ values }) => values);
      return nextIdAt(
        steps,
        steps.findIndex((step) => step.stepId === stepId),
      );
    },
    [latest],
  );
  const move = useCallback(
    (place: number, by: -1 | 1) =>
      startTransition(() => {
        const cards = list.current?.children;
        const heightAt = (at: number) => cards?.[at]?.getBoundingClientRect?.().height ?? 0; // none under Jest
        see({ place, by, heights: new Map(latest.current.map(({ key }, at) => [key, heightAt(at)])) });
        edit('steps', (steps) => restructured(steps, swapped(steps, place, by)));
      }),
    [latest, see, edit],
  );
  const remove = useCallback(
    async (place: number) => {
      if (latest.current.length === 1) return toast.error(t('create.validationMinStep'));
      const yes = await confirm({
        title: t('create.removeStepTitle', { number: place + 1 }),
        message: t('create.removeStepMessage'),
        confirmText: t('create.removeStepConfirm'),
        destructive: true,
      });
      if (!yes) return;
      edit('steps', (steps) =>
        restructured(
          steps,
          steps.filter((_, at) => at !== place),
        ),
      );
    },
    [latest, edit, t],
  );
  const topIn = (order: Steps, place: number) =>
    order.slice(0, place).reduce((sum, { key }) => sum + (seen.heights.get(key) ?? 0), 0);
  return (
    <View ref={list} style={[blocks, styles.list]}>
      {steps.map((step, at) => {
        const place = seen.order[at] === step ? at : seen.order.indexOf(step);
        return (
          <StepCard
            key={step.key}
            sight={sight}
            step={step}
            place={place}
            shift={place === at ? 0 : topIn(seen.order, place) - topIn(steps, at)}
            isLast={place === steps.length - 1}
            nextOf={nextOf}
            isNew={step.values.stepId === added}
            onMove={move}
            onRemove={remove}
          />
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  // Each card keeps its distance above itself, also the first, so that all are of a kind when they change places.
  list: { marginTop: -SPACING.lg },
});

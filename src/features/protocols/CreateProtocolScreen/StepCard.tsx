/*
 * Renders one step of the protocol as a card, split so that a change reaches as few parts as
 * possible. `StepCard` decides through `InSight` whether the card is rendered at all, and
 * `ShownCard` puts together the head, the warning and the fields. A new position reaches the head
 * but not `StepFields`, which gets neither `place` nor `isLast`. Edits go to the form through
 * `step`, while the names of other steps and the unreachable ones come from `useFlow`.
 */
import { memo, useCallback, useEffect, useMemo, useRef } from 'react';
import { StyleSheet, View, type ViewInstance } from 'react-native';
import { StepType } from '@/api/enums';
import type { ProtocolStep } from '@/api/protocols';
import { SPACING } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Card } from '@/kit/Card';
import { ChoiceChips } from '@/kit/fields/ChoiceChips';
import { Fields } from '@/kit/fields/Fields';
import { Input } from '@/kit/fields/Input';
import type { FormEntry } from '@/kit/forms/useForm';
import { IconLine } from '@/kit/IconLine';
import { show } from '@/kit/layout/scrolling';
import { useLatest } from '@/kit/useLatest';
import { InSight, type Sight } from './InSight';
import { retypeStep, way } from './stepGraph';
import { useFlow } from './flow';
import { Options } from './Options';
import { Points } from './Points';
import { StepHead, type StepHeadProps } from './StepHead';
import { TargetField } from './TargetField';

/** The step that follows in the list, at the moment of a press. */
type NextOf = (stepId: string) => string | null;

/**
 * `stepId` and `busy` are left out because the card reads both from `step`.
 */
interface CardProps extends Omit<StepHeadProps, 'stepId' | 'busy'> {
  step: FormEntry<ProtocolStep>;
  nextOf: NextOf;
  /** The step was just added: the page scrolls to it, and its title gets the focus. */
  isNew: boolean;
}

interface Props extends CardProps {
  sight: Sight;
  /** How far below its place on the page it is shown. */
  shift: number;
}

/** One step of the protocol. It re-renders only when something in it changes: there may be hundreds. */
export const StepCard = memo(function StepCard({ sight, shift, ...card }: Props) {
  return (
    <InSight of={sight} shift={shift} height={540} atOnce={card.place === 0 || card.isNew || card.step.isWrong}>
      <ShownCard {...card} />
    </InSight>
  );
});

/**
 * `sight` and `shift` stop at `StepCard`, so a card that is merely shifted on the page doesn't
 * render its content again.
 */
const ShownCard = memo(function ShownCard({ step, nextOf, isNew, ...head }: CardProps) {
  const card = useRef<ViewInstance>(null);
  // Runs when the card mounts as the new one. Once another step is added, `isNew` turns false here
  // and the effect does nothing.
  useEffect(() => {
    if (isNew && card.current) show(card.current);
  }, [isNew]);
  return (
    <View ref={card} style={styles.below}>
      <Card style={styles.card}>
        <StepHead {...head} stepId={step.values.stepId} busy={step.busy} />
        <LostWarning stepId={step.values.stepId} />
        <StepFields step={step} nextOf={nextOf} isNew={isNew} />
      </Card>
    </View>
  );
});

/**
 * A component of its own, so that a change of the flow re-renders this line and not the card
 * around it. As the flow is delayed, the warning appears or goes a moment after the edit.
 */
function LostWarning({ stepId }: { stepId: string }) {
  const { t } = useTranslation('protocols');
  if (!useFlow().lost.has(stepId)) return null;
  return (
    <IconLine icon="triangle-alert" tone="warning">
      {t('create.flowUnreachable')}
    </IconLine>
  );
}

const StepFields = memo(function StepFields({ step, nextOf, isNew }: Pick<CardProps, 'step' | 'nextOf' | 'isNew'>) {
  const { t } = useTranslation('protocols');
  const { type, transitions } = step.values;
  // Keeps the same array between renders until the language function changes, so typing in a step
  // doesn't hand the chips new options.
  const types = useMemo(() => Object.values(StepType).map((value) => ({ value, label: t(`stepType.${value}`) })), [t]);
  const latest = useLatest(step);
  // Reads the step through `latest` when pressed. With `step` as a dependency instead, the
  // callback would change with every letter typed.
  const retype = useCallback(
    (to: StepType) => {
      const { values, set } = latest.current;
      const continueLabel = t('create.defaultContinue');
      const options = { option1: t('create.defaultOption1'), option2: t('create.defaultOption2') };
      // The new type may need other transitions, so the whole step goes through `retypeStep`, with
      // the id of the following step as a target and the default labels in the current language.
      set(retypeStep(values, to, nextOf(values.stepId), { continueLabel, ...options }));
    },
    [latest, nextOf, t],
  );
  // For steps other than decisions: sets the target of the first transition and keeps the rest. If
  // there is none yet, choosing step 'b' creates one with the default label and style and
  // `nextStepId: 'b'`.
  const goOnTo = (nextStepId: string | null) => {
    const [first, ...others] = transitions;
    // Only the label and style of this way are used, as fallbacks for missing or empty ones; its
    // null target is dropped.
    const { label, style } = way(t('create.defaultContinue'), null);
    step.set({
      transitions: [{ label: first?.label || label, style: first?.style || style, nextStepId }, ...others],
    });
  };
  return (
    <Fields>
      <Input
        {...step.field('title')}
        label={t('create.stepTitleLabel')}
        placeholder={t('create.stepTitlePlaceholder')}
        required
        autoFocus={isNew}
        autoCapitalize="sentences"
      />
      <Input
        {...step.field('instructions')}
        label={t('create.stepInstructionsLabel')}
        placeholder={t('create.stepInstructionsPlaceholder')}
        multiline
        autoCapitalize="sentences"
      />
      <ChoiceChips
        {...step.field('type')}
        label={t('create.stepTypeLabel')}
        help={t(`stepTypeDescription.${type}`)}
        options={types}
        onChange={retype}
      />
      {type === StepType.CHECKLIST && <Points {...step.field('checklistItems')} />}
      {type === StepType.DECISION ? (
        <Options step={step} nextOf={nextOf} />
      ) : (
        <TargetField
          label={t('create.afterStep')}
          from={step.values.stepId}
          value={transitions[0]?.nextStepId}
          onChange={goOnTo}
          disabled={step.busy}
        />
      )}
    </Fields>
  );
});

/**
 * The gap lies inside the element that `StepList` measures for a move. The list pulls itself up by
 * the same `SPACING.lg`, so the two values must change together.
 */
const styles = StyleSheet.create({
  below: { marginTop: SPACING.lg },
  card: { padding: SPACING.lg, gap: SPACING.md },
});

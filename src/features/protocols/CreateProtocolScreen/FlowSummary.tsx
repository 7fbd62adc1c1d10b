/*
 * Shows the protocol as a list of steps, each with the targets it leads to. Steps and names come
 * from `useFlow`, whose copy follows the form with a short delay, so the summary does too.
 * `FlowSummary` joins a step's targets into one string and `FlowStep` splits it again, which
 * spares unchanged steps a render.
 */
import { memo } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { StepType } from '@/api/enums';
import { COLORS, FONTS, SPACING, TYPOGRAPHY } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Card } from '@/kit/Card';
import { Heading } from '@/kit/Heading';
import { IconLine } from '@/kit/IconLine';
import { laidOutInSight } from './laidOutInSight';
import { useFlow } from './flow';

/** All steps with where each leads. */
export const FlowSummary = memo(function FlowSummary() {
  const { t } = useTranslation('protocols');
  const { steps, nameOf } = useFlow();
  return (
    <Card gap={SPACING.md}>
      <Heading icon="route">{t('create.flowTitle')}</Heading>
      {steps.map(({ stepId, type, transitions }) => {
        const isDecision = type === StepType.DECISION;
        // Outside a decision only the first transition counts. With no transitions this is still a
        // list of one `undefined`, so the step gets one line, which names the end.
        const ways = (isDecision ? transitions : [transitions[0]]).map((each, at) => {
          // `nameOf` gives `undefined` for null and for an id that it doesn't know; both read as
          // the end.
          const target = nameOf(each?.nextStepId) ?? t('create.flowEnd');
          return isDecision ? `${each.label || t('create.optionN', { number: at + 1 })} → ${target}` : target;
        });
        return <FlowStep key={stepId} name={nameOf(stepId)} ways={ways.join('\n')} />;
      })}
    </Card>
  );
});

/** `ways`: where the step leads, one target per line. A single text, so that `memo` can compare it. */
const FlowStep = memo(function FlowStep({ name, ways }: { name: string | undefined; ways: string }) {
  return (
    <View style={[styles.step, laidOutInSight(44)]}>
      <Text style={styles.name}>{name}</Text>
      {ways.split('\n').map((each, at) => (
        <IconLine key={at} icon="arrow-right">
          {each}
        </IconLine>
      ))}
    </View>
  );
});

const styles = StyleSheet.create({
  step: { gap: SPACING.xs },
  name: { ...TYPOGRAPHY.bodySm, fontFamily: FONTS.semiBold, color: COLORS.text },
});

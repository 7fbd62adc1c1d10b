/*
 * Draws one step of a protocol as a card: number, title, kind, instructions, checklist points and
 * the ways that lead on from it. A way names its target only by stepId, so the card also gets the
 * whole list of steps and looks up the target's place and title there. It holds no state and
 * handles no press; what it shows follows from its props and the language.
 */
import { memo } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { StepType } from '@/api/enums';
import type { ProtocolStep } from '@/api/protocols';
import { COLORS, FONTS, SPACING, TEXTS, TYPOGRAPHY } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Badge } from '@/kit/Badge';
import { Card } from '@/kit/Card';
import type { IconName } from '@/kit/Icon';
import { IconLine } from '@/kit/IconLine';
import { NumberDisc } from '@/kit/NumberDisc';

/**
 * Keyed by StepType, so a kind added there without an icon here doesn't compile. A stored step may
 * still carry a kind that the app doesn't know, hence the fallback where this is read.
 */
const ICONS: Record<StepType, IconName> = {
  INSTRUCTION: 'file-text',
  DECISION: 'circle-question-mark',
  INPUT: 'message-square',
  PHOTO: 'camera',
  CHECKLIST: 'square-check',
};

interface Props {
  step: ProtocolStep;
  /** The step's position among all, from 1. */
  number: number;
  /**
   * memo compares this by reference: hand over the loaded protocol's own array, since a copy made
   * while rendering would redraw every card.
   */
  steps: readonly ProtocolStep[];
  /**
   * The step at which a run begins, which need not be number 1.
   */
  isStart: boolean;
}

/** Memoized: there may be hundreds, and each press of a button above them re-renders the page. */
export const FlowCard = memo(function FlowCard({ step, number, steps, isStart }: Props) {
  const { t } = useTranslation('protocols');
  const { type, title, instructions, transitions = [], checklistItems = [] } = step;
  // Neither null nor undefined nor the id of a step that is gone matches anything, so all of them
  // read as the end. A way to the stepId found at place 1 reads as step 2, the same number that
  // the target's own card bears.
  const targetOf = (nextStepId: string | null | undefined) => {
    const place = steps.findIndex(({ stepId }) => stepId === nextStepId);
    if (place < 0) return t('detail.transitionEnd');
    return t('detail.transitionToStep', { number: place + 1, title: steps[place].title });
  };
  return (
    <Card variant="outlined" style={styles.card}>
      <NumberDisc number={number} filled={isStart} />
      <View style={styles.texts}>
        <Text role="heading" aria-level={3} style={styles.title}>
          {title}
        </Text>
        <View style={styles.meta}>
          <IconLine icon={ICONS[type] ?? 'file-text'}>{t(`stepType.${type}`, { defaultValue: type })}</IconLine>
          {isStart && <Badge text={t('detail.badgeStart')} variant="info" size="small" />}
        </View>
        {!!instructions && (
          <Text selectable style={styles.instructions}>
            {instructions}
          </Text>
        )}
        {type === StepType.CHECKLIST &&
          checklistItems.map((item, at) => (
            <IconLine key={at} icon="square-check" tone="neutral">
              {item}
            </IconLine>
          ))}
        {transitions.length > 0 && (
          <View style={styles.ways}>
            {transitions.map(({ label, nextStepId }, at) => (
              <IconLine key={at} icon="arrow-right" tone="accent">
                {`${label} → ${targetOf(nextStepId)}`}
              </IconLine>
            ))}
          </View>
        )}
      </View>
    </Card>
  );
});

const styles = StyleSheet.create({
  card: { flexDirection: 'row', gap: SPACING.md, padding: SPACING.lg },
  texts: { flex: 1, gap: SPACING.sm },
  title: { ...TYPOGRAPHY.bodyLg, fontFamily: FONTS.semiBold, color: COLORS.text },
  meta: { flexDirection: 'row', alignItems: 'center', gap: SPACING.sm },
  instructions: TEXTS.plain,
  ways: {
    gap: SPACING.sm,
    paddingTop: SPACING.sm,
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: COLORS.border,
  },
});

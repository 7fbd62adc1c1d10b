/*
 * Shows a step's number with the buttons that move and remove it. The step's position comes from
 * the parent: a press only reports the id and direction, and the new `place` arrives with a later
 * render. To bridge that gap, `move` keeps what `goingAlong` returns in a ref, and the effect on
 * `place` uses it once.
 */
import { memo, useEffect, useRef } from 'react';
import { StyleSheet, View, type ViewInstance } from 'react-native';
import { SPACING } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Badge } from '@/kit/Badge';
import { Heading } from '@/kit/Heading';
import { IconButton } from '@/kit/IconButton';
import { goingAlong } from '@/kit/layout/scrolling';
import { NumberDisc } from '@/kit/NumberDisc';
import { RemoveButton } from '@/kit/RemoveButton';

export interface StepHeadProps {
  stepId: string;
  place: number;
  isLast: boolean;
  busy: boolean;
  onMove: (stepId: string, by: -1 | 1) => void;
  onRemove: (stepId: string) => void;
}

/** A step's number, and the buttons that move and remove it: all of a step that changes when another moves past it. */
export const StepHead = memo(function StepHead({ stepId, place, isLast, busy, onMove, onRemove }: StepHeadProps) {
  const { t } = useTranslation('protocols');
  // `place` counts from 0 and labels from 1: the step at place 0 reads 1, has the start badge and
  // can't move up.
  const number = place + 1;
  const head = useRef<ViewInstance>(null);
  const goAlong = useRef<ReturnType<typeof goingAlong>>(undefined);
  // `goingAlong` has to be called before `onMove`, while the step is still at its old place.
  const move = (by: -1 | 1) => {
    goAlong.current = goingAlong();
    onMove(stepId, by);
  };
  // Runs after the step has rendered at its new place. The neighbour that it passed also gets a
  // new `place`, but holds no callback and so does nothing.
  useEffect(() => {
    if (head.current) goAlong.current?.(head.current);
    // Cleared so that a later change of place, caused by another step, doesn't call it again.
    goAlong.current = undefined;
  }, [place]);

  return (
    <View ref={head} style={styles.head}>
      <NumberDisc number={number} filled={place === 0} />
      <Heading style={styles.name}>{t('create.stepLabel', { number })}</Heading>
      {place === 0 && <Badge text={t('detail.badgeStart')} variant="accent" size="small" style={styles.badge} />}
      <View style={styles.buttons}>
        <IconButton
          icon="chevron-up"
          variant="ghost"
          accessibilityLabel={t('create.moveUp', { number })}
          disabled={busy || place === 0}
          onPress={() => move(-1)}
        />
        <IconButton
          icon="chevron-down"
          variant="ghost"
          accessibilityLabel={t('create.moveDown', { number })}
          disabled={busy || isLast}
          onPress={() => move(1)}
        />
        <RemoveButton
          accessibilityLabel={t('create.removeStep', { number })}
          disabled={busy}
          onPress={() => onRemove(stepId)}
        />
      </View>
    </View>
  );
});

const styles = StyleSheet.create({
  head: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: SPACING.sm },
  name: { flexShrink: 1 },
  badge: { flexShrink: 1 },
  // The icons, not their touch areas, end where the fields do.
  buttons: { flexDirection: 'row', marginLeft: 'auto', marginRight: -SPACING.md },
});

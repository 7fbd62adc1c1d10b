import { memo, useCallback, useDeferredValue, useEffect, useRef } from 'react';
import { StyleSheet, View, type ViewInstance } from 'react-native';
import { SPACING } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Badge } from '@/kit/Badge';
import { Heading } from '@/kit/Heading';
import { IconButton } from '@/kit/IconButton';
import { goingAlong } from '@/kit/layout/scrolling';
import { NumberDisc } from '@/kit/NumberDisc';
import { RemoveButton } from '@/kit/RemoveButton';
import { useLatest } from '@/kit/useLatest';

export interface StepHeadProps {
  place: number;
  isLast: boolean;
  busy: boolean;
  onMove: (place: number, by: -1 | 1) => void;
  onRemove: (place: number) => void;
}

/** Where a step stands among the others, which alone changes when another one moves past it. */
export const StepHead = memo(function StepHead({ place, isLast, busy, onMove, onRemove }: StepHeadProps) {
  const { t } = useTranslation('protocols');
  const number = place + 1;
  const head = useRef<ViewInstance>(null);
  const goAlong = useRef<ReturnType<typeof goingAlong>>(undefined);
  const latest = useLatest({ place, onMove, onRemove });
  const move = useCallback(
    (by: -1 | 1) => {
      goAlong.current = goingAlong();
      latest.current.onMove(latest.current.place, by);
    },
    [latest],
  );
  const remove = useCallback(() => latest.current.onRemove(latest.current.place), [latest]);
  useEffect(() => {
    if (head.current) goAlong.current?.(head.current);
    goAlong.current = undefined;
  }, [place]);

  return (
    <View ref={head} style={styles.head}>
      <NumberDisc number={number} filled={place === 0} />
      <Heading style={styles.name}>{t('create.stepLabel', { number })}</Heading>
      {place === 0 && <Badge text={t('detail.badgeStart')} variant="accent" size="small" style={styles.badge} />}
      <StepButtons
        place={useDeferredValue(place)}
        isLast={useDeferredValue(isLast)}
        busy={busy}
        onMove={move}
        onRemove={remove}
      />
    </View>
  );
});

interface ButtonsProps extends Pick<StepHeadProps, 'place' | 'isLast' | 'busy'> {
  onMove: (by: -1 | 1) => void;
  onRemove: () => void;
}

/** They take a step's new number a moment after it shows: drawing them takes as long as all the rest of a move. */
const StepButtons = memo(function StepButtons({ place, isLast, busy, onMove, onRemove }: ButtonsProps) {
  const { t } = useTranslation('protocols');
  const number = place + 1;
  return (
    <View style={styles.buttons}>
      <IconButton
        icon="chevron-up"
        variant="ghost"
        accessibilityLabel={t('create.moveUp', { number })}
        disabled={busy || place === 0}
        onPress={() => onMove(-1)}
      />
      <IconButton
        icon="chevron-down"
        variant="ghost"
        accessibilityLabel={t('create.moveDown', { number })}
        disabled={busy || isLast}
        onPress={() => onMove(1)}
      />
      <RemoveButton accessibilityLabel={t('create.removeStep', { number })} disabled={busy} onPress={onRemove} />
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

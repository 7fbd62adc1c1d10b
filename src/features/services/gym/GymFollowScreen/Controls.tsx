/*
 * Chooses the buttons that fit the phase of the workout and reports each press as the name of a
 * move; what the move does is decided in MOVES. WorkoutView leaves these buttons out during a rest
 * and at the end, so a phase other than 'ready' means a hold that is running or paused.
 */
import type { GymStep } from '@/api/gym';
import { useTranslation } from '@/i18n/text';
import { Button, type ButtonProps } from '@/kit/Button';
import { ButtonRow } from '@/kit/ButtonRow';
import { totalSeries } from '../routine';
import type { MOVES, Workout } from './workout';

interface Props {
  step: GymStep;
  workout: Workout;
  isLast: boolean;
  onMove: (name: keyof typeof MOVES) => void;
}

/** The buttons below an exercise: its next step, pause and stop, back and skip. */
export function Controls({ step, workout: { exercise, series, phase }, isLast, onMove }: Props) {
  const { t } = useTranslation('gym');
  // Ties a title to a move. The extra props are spread last and would win over both.
  const main = (title: string, move: keyof typeof MOVES, more: Partial<ButtonProps> = {}) => ({
    title,
    onPress: () => onMove(move),
    ...more,
  });
  // Changes the label alone, as the move is 'serieDone' in all three cases. With 3 series, the
  // second one shows 'serieDone'; the third shows 'next', or 'finishBtn' in the last exercise.
  // Timed steps don't use it: they offer to start the hold.
  const done = series < totalSeries(step) ? 'serieDone' : isLast ? 'finishBtn' : 'next';
  return (
    <>
      {phase !== 'ready' ? (
        <ButtonRow
          buttons={[
            phase === 'paused'
              ? main(t('follow.resume'), 'resume', { icon: 'play' })
              : main(t('follow.pause'), 'pause', { icon: 'pause' }),
            main(t('follow.stop'), 'stop', { variant: 'outline' }),
          ]}
        />
      ) : step.segundosHold ? (
        <Button {...main(t('follow.startHold', { s: step.segundosHold }), 'startHold')} fullWidth />
      ) : (
        <Button {...main(t(`follow.${done}`), 'serieDone')} fullWidth />
      )}
      <ButtonRow
        buttons={[
          main(t('follow.previous'), 'previous', { variant: 'text', disabled: exercise === 0 }),
          main(t('follow.skipExercise'), 'skipExercise', { variant: 'text' }),
        ]}
      />
    </>
  );
}

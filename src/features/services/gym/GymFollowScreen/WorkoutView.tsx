/*
 * Runs a workout on one screen: useWorkout holds the state, and the phase selects what is shown,
 * which is the exercise with its controls, the rest, or the end. Presses go through a double tap
 * guard to move, and the new state comes back as props for the parts below. Around that, the
 * screen keeps the progress bar, the scroll position, the wake lock and the question before
 * leaving in step with the phase.
 */
import { useEffect, useRef } from 'react';
import { StyleSheet, Text, View, type ScrollViewInstance, type ViewInstance } from 'react-native';
import type { GymStep } from '@/api/gym';
import { COLORS, SPACING, TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { FormScreen } from '@/kit/forms/FormScreen';
import { useUnsavedChanges } from '@/kit/forms/useUnsavedChanges';
import { Heading } from '@/kit/Heading';
import { Icon } from '@/kit/Icon';
import { getContentWidthStyle } from '@/kit/layout/contentWidth';
import { openAtEndOf } from '@/kit/layout/scrolling';
import { ProgressBar } from '@/kit/ProgressBar';
import { useDoubleTapGuard } from '@/kit/useDoubleTapGuard';
import { useWebWakeLock } from '@/platform/useWebWakeLock';
import { totalSeries } from '../routine';
import { Controls } from './Controls';
import { Countdown } from './Countdown';
import { Exercise } from './Exercise';
import { useWorkout } from './useWorkout';
import { isStarted, routineProgress } from './workout';

interface Props {
  title: string;
  /**
   * Must hold at least one step, since the first is read at once. GymFollowScreen doesn't render
   * this view for a routine without steps.
   */
  steps: readonly GymStep[];
  onFinish: () => void;
}

/** A workout from its first series to its end. */
export function WorkoutView({ title, steps, onFinish }: Props) {
  const { t } = useTranslation('gym');
  const { workout, left, move } = useWorkout(steps);
  const { exercise, series, phase } = workout;
  const isDone = phase === 'done';
  const isResting = phase === 'resting';
  // Also defined once the workout is done: the last move changes the phase and leaves the exercise
  // at the last index.
  const step = steps[exercise];
  // In the second of 4 exercises, at series 2 of 4, one series is finished: (1 + 1/4) / 4 =
  // 0.3125. The rest after that series already counts it: (1 + 2/4) / 4 = 0.375. The bar takes
  // percent, hence the factor of 100 below.
  const progress = routineProgress(exercise, series, totalSeries(step), steps.length, isResting);
  // One guard for all buttons of the workout. After a series without a rest, the same button can
  // stay in place for the next one, where a second quick tap would count another series.
  const press = useDoubleTapGuard();

  // The next step begins at the top, or as far below as its countdown needs: large letters push that off the screen.
  const page = useRef<ScrollViewInstance>(null);
  // Filled by Exercise, so it is null during a rest and at the end; then the page just goes to the
  // top.
  const task = useRef<ViewInstance>(null);
  // Depends on the position and the phase, not on the seconds left: a running countdown doesn't
  // pull the page back each second, while pausing or resuming does scroll again.
  useEffect(() => {
    page.current?.scrollTo({ y: 0, animated: false });
    if (task.current) openAtEndOf(task.current);
  }, [exercise, series, phase]);

  // Requested through rests and pauses as well; only the end of the workout lifts it.
  useWebWakeLock(!isDone);
  // Nothing is asked before the first move or after the end. Stopping a hold in the very first
  // series leads back to the untouched state, so that doesn't ask either.
  useUnsavedChanges(isStarted(workout) && !isDone, {
    title: t('follow.leaveTitle'),
    message: t('follow.leaveMessage'),
    confirmText: t('follow.leaveConfirm'),
    cancelText: t('follow.leaveCancel'),
  });

  return (
    <View style={styles.screen}>
      <View style={[styles.progress, getContentWidthStyle('form')]}>
        <ProgressBar value={isDone ? 100 : progress * 100} label={t('follow.progressLabel')} />
        {!isDone && <Text style={styles.small}>{t('follow.exerciseOf', { i: exercise + 1, n: steps.length })}</Text>}
      </View>
      <FormScreen
        ref={page}
        footer={
          !isDone &&
          !isResting && (
            <Controls
              step={step}
              workout={workout}
              isLast={exercise === steps.length - 1}
              onMove={(name) => press(() => move(name))()}
            />
          )
        }
      >
        {isDone ? (
          <View style={styles.centred}>
            <Icon name="party-popper" size={64} color={COLORS.accent} />
            <Heading level={1} style={styles.title}>
              {t('follow.completed')}
            </Heading>
            <Text style={styles.small}>{title}</Text>
            <Button title={t('follow.finish')} onPress={press(onFinish)} />
          </View>
        ) : isResting ? (
          <View style={styles.centred}>
            <Icon name="timer" size={48} color={COLORS.accent} />
            <Heading level={1} style={styles.title}>
              {t('follow.rest')}
            </Heading>
            <Countdown seconds={left} />
            <Button title={t('follow.skipRest')} variant="outline" onPress={press(() => move('skipRest'))} />
          </View>
        ) : (
          <Exercise step={step} workout={workout} left={left} taskRef={task} />
        )}
      </FormScreen>
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: COLORS.background },
  progress: { gap: SPACING.sm, paddingHorizontal: SPACING.lg, paddingTop: SPACING.lg },
  small: { ...TEXTS.small, textAlign: 'center' },
  centred: { alignItems: 'center', gap: SPACING.lg, paddingVertical: SPACING.xxxl },
  title: { textAlign: 'center' },
});

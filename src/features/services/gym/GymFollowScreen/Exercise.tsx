/*
 * Shows the exercise that is up: picture, name, series, and below them either the dose or the
 * countdown, depending on the phase. It only displays what it is given. The workout and the
 * seconds left come from useWorkout through WorkoutView, which also scrolls by means of taskRef.
 */
import type { Ref } from 'react';
import { StyleSheet, Text, useWindowDimensions, View, type ViewInstance } from 'react-native';
import type { GymStep } from '@/api/gym';
import { COLORS, FONTS, SPACING, TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { WidePicture } from '@/kit/files/WidePicture';
import { Heading } from '@/kit/Heading';
import { totalSeries } from '../routine';
import { Countdown } from './Countdown';
import type { Workout } from './workout';

interface Props {
  step: GymStep;
  workout: Workout;
  /**
   * Whole seconds of the hold, shown while it is running or paused and ignored while the phase is
   * 'ready'.
   */
  left: number;
  /** The part from the exercise's name to the countdown, which is scrolled to. */
  taskRef: Ref<ViewInstance>;
}

/** The current exercise: its picture, series, countdown and instructions. */
export function Exercise({ step, workout: { series, phase }, left, taskRef }: Props) {
  const { t } = useTranslation('gym');
  // Both limit the picture: a window 640 high allows 640 / 4 = 160 at normal letters, and 160 / 4
  // = 40 at letters twice as large.
  const { height, fontScale } = useWindowDimensions();
  const { name, imageUrl, porLado, segundosHold, reps, comoHacer = [] } = step;
  // True in the even series of an exercise that is done per side, so the reminder appears in
  // series 2 and 4, but not in 1 and 3.
  const changesSide = porLado && series % 2 === 0;
  // A hold goes before repetitions when a step has both. With neither, the text is empty and its
  // line is left out.
  const dose = segundosHold ? `${segundosHold}s` : reps ? t('follow.reps', { n: reps }) : '';
  return (
    <>
      <WidePicture
        whole
        url={imageUrl}
        label={name}
        icon="dumbbell"
        height={Math.min(imageUrl ? 200 : 96, height / 4 / fontScale ** 2)} // small phones show what is below it, too
        opens={false}
      />
      <View ref={taskRef} style={styles.centred}>
        <Heading level={1} style={styles.name}>
          {name}
        </Heading>
        <Text style={styles.series}>
          {t('follow.serie', { i: series, n: totalSeries(step) })}
          {changesSide && ` · ${t('follow.changeSide')}`}
        </Text>
        {phase === 'ready' ? !!dose && <Text style={styles.dose}>{dose}</Text> : <Countdown seconds={left} />}
        {phase === 'paused' && <Text style={styles.series}>{t('follow.paused')}</Text>}
      </View>
      {comoHacer.length > 0 && (
        <View style={styles.howTo}>
          <Heading>{t('follow.howto')}</Heading>
          {comoHacer.map((cue) => (
            <Text key={cue} style={styles.cue}>
              • {cue}
            </Text>
          ))}
        </View>
      )}
    </>
  );
}

/**
 * The dose takes 44 + 2 × 12 = 68, which is the line height of Countdown. Change them together, or
 * the instructions below jump when a hold starts.
 */
const styles = StyleSheet.create({
  centred: { alignItems: 'center', gap: SPACING.xs },
  name: { textAlign: 'center' },
  series: { ...TEXTS.quiet, textAlign: 'center' },
  // As high as the countdown that takes its place.
  dose: {
    fontFamily: FONTS.extraBold,
    fontSize: 34,
    lineHeight: 44,
    paddingVertical: 12,
    color: COLORS.accent,
    textAlign: 'center',
  },
  howTo: { gap: SPACING.sm },
  cue: TEXTS.plain,
});

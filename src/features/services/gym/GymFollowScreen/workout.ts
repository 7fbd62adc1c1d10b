import type { GymStep } from '@/api/gym';
import { totalSeries } from '../routine';

/** Where somebody is in a routine. */
export interface Workout {
  /** From 0. */
  exercise: number;
  /** From 1; during a rest, the one just finished. */
  series: number;
  phase: 'ready' | 'holding' | 'paused' | 'resting' | 'done';
  /** When the hold or the rest ends, in milliseconds since the epoch. It ends also while the phone sleeps. */
  endsAt: number;
  /** Seconds left of a paused hold. */
  left: number;
}

type Move = (was: Workout, steps: readonly GymStep[], now: number) => Workout;

export const START: Workout = { exercise: 0, series: 1, phase: 'ready', endsAt: 0, left: 0 };

const ready = (exercise: number, series = 1): Workout => ({ ...START, exercise, series });
const until = (was: Workout, phase: Workout['phase'], seconds: number, now: number): Workout => ({
  ...was,
  phase,
  endsAt: now + seconds * 1000,
});

const nextExercise: Move = (was, steps) =>
  was.exercise < steps.length - 1 ? ready(was.exercise + 1) : { ...was, phase: 'done' };
const goOn: Move = (was, steps, now) =>
  was.series < totalSeries(steps[was.exercise]) ? ready(was.exercise, was.series + 1) : nextExercise(was, steps, now);
const afterSerie: Move = (was, steps, now) => {
  const { restSec = 0 } = steps[was.exercise];
  return restSec > 0 ? until(was, 'resting', restSec, now) : goOn(was, steps, now);
};

/** Ends all countdowns that are over by now: after the phone has slept, there may be several. */
const tick: Move = (was, steps, now) => {
  const isCounting = was.phase === 'holding' || was.phase === 'resting';
  if (!isCounting || was.endsAt > now) return was;
  return tick((was.phase === 'holding' ? afterSerie : goOn)(was, steps, was.endsAt), steps, now);
};

export const secondsLeft = ({ phase, endsAt, left }: Workout, now: number) =>
  phase === 'paused' ? left : Math.max(1, Math.ceil((endsAt - now) / 1000));

/** What can happen in a workout. */
export const MOVES = {
  serieDone: afterSerie,
  startHold: (was, steps, now) => until(was, 'holding', steps[was.exercise].segundosHold ?? 0, now),
  pause: (was, _, now) => ({ ...was, phase: 'paused', left: secondsLeft(was, now) }),
  resume: (was, _, now) => until(was, 'holding', was.left, now),
  stop: ({ exercise, series }) => ready(exercise, series),
  skipRest: goOn,
  previous: ({ exercise }) => ready(Math.max(0, exercise - 1)),
  skipExercise: nextExercise,
  tick,
} satisfies Record<string, Move>;

export const isStarted = ({ exercise, series, phase }: Workout) => exercise > 0 || series > 1 || phase !== 'ready';

/** How much of a routine is done, from 0 to 1. A series counts once it is finished. */
export function routineProgress(exercise: number, series: number, total: number, exercises: number, resting: boolean) {
  if (exercises <= 0) return 0;
  const done = Math.min(total, Math.max(0, series - 1 + (resting ? 1 : 0)));
  return Math.min(1, (exercise + done / Math.max(1, total)) / exercises);
}

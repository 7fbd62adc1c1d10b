/*
 * Checks the workout's moves, its clock and its progress as plain functions, together with the
 * texts and counts from routine.ts. No timer runs: each move is given its moment, so a test can
 * jump to any second. States are compared as short texts made of exercise, series and phase.
 */
import type { GymStep } from '@/api/gym';
import { initI18n } from '@/i18n/i18n';
import { text } from '@/i18n/text';
import { setsReps, totalSeries } from './routine';
import { isStarted, MOVES, routineProgress, secondsLeft, START, type Workout } from './GymFollowScreen/workout';

/**
 * Three kinds of exercise: two counted series with a rest of 30 s, a hold of 20 s that makes two
 * series because each side counts, and one with neither sets nor rest, which is a single series.
 */
const STEPS: GymStep[] = [
  { name: 'Sentadilla', sets: 2, reps: 12, restSec: 30 },
  { name: 'Plancha lateral', segundosHold: 20, porLado: true, restSec: 10 },
  { name: 'Estiramiento' },
];

type Name = keyof typeof MOVES;
/** Each move with the second at which it is made. */
const after = (...moves: [second: number, name: Name][]): Workout =>
  moves.reduce((was, [second, name]) => MOVES[name](was, STEPS, second * 1000), START);
/**
 * Exercises count from 0 and series from 1, so "0.1 ready" is the very beginning.
 */
const at = ({ exercise, series, phase }: Workout) => `${exercise}.${series} ${phase}`;
/**
 * Skips from the first exercise to the hold; used twice in a row, it reaches the last exercise.
 */
const SECOND: [number, Name] = [0, 'skipExercise'];

// In the late case the hold ends at 20 and its rest at 30, so a tick at 500 finds the second
// series ready. In the resumed case 11.6 s are left at the pause, yet the hold still runs 11.9 s
// after resuming: that fits a pause that keeps the 12 whole seconds shown.
test.each<[string, [number, Name][], string]>([
  ['a series is followed by its rest', [[0, 'serieDone']], '0.1 resting'],
  [
    'which ends by itself',
    [
      [0, 'serieDone'],
      [30, 'tick'],
    ],
    '0.2 ready',
  ],
  [
    'and not a moment before',
    [
      [0, 'serieDone'],
      [29.9, 'tick'],
    ],
    '0.1 resting',
  ],
  [
    'or is skipped, also after the last series',
    [
      [0, 'serieDone'],
      [1, 'skipRest'],
      [2, 'serieDone'],
      [3, 'skipRest'],
    ],
    '1.1 ready',
  ],
  ['a hold that is over begins its rest', [SECOND, [0, 'startHold'], [20, 'tick']], '1.1 resting'],
  ['however late somebody looks, both have gone by', [SECOND, [0, 'startHold'], [500, 'tick']], '1.2 ready'],
  ['a paused hold waits', [SECOND, [0, 'startHold'], [8, 'pause'], [500, 'tick']], '1.1 paused'],
  [
    'and goes on from there',
    [SECOND, [0, 'startHold'], [8.4, 'pause'], [100, 'resume'], [111.9, 'tick']],
    '1.1 holding',
  ],
  ['a stopped one does not count', [SECOND, [0, 'startHold'], [8, 'stop']], '1.1 ready'],
  ['back to the start of the exercise before', [SECOND, [0, 'startHold'], [1, 'previous']], '0.1 ready'],
  ['without a rest, the last series ends the routine', [SECOND, SECOND, [0, 'serieDone']], '2.1 done'],
  ['so does skipping the last exercise', [SECOND, SECOND, SECOND], '2.1 done'],
])('%s', (_, moves, state) => expect(at(after(...moves))).toBe(state));

test('the seconds of a hold are told whole, and never none', () => {
  const holding = after(SECOND, [0, 'startHold']);
  // Seconds are rounded up: at 12.4 there are 7.6 left, told as 8. Past the end, at 25, it is
  // still 1 until a tick moves the workout on.
  expect([0, 1, 12.4, 19.99, 25].map((second) => secondsLeft(holding, second * 1000))).toEqual([20, 19, 8, 1, 1]);
  expect([START, holding, after([0, 'serieDone'])].map(isStarted)).toEqual([false, true, true]);
});

// In the first row one exercise of four is finished and one series of three, as the second is
// still to do; with true that second series counts too. Progress stops at 1, and no series or no
// exercises give 0 rather than a division by zero.
test.each<[Parameters<typeof routineProgress>, number]>([
  [[1, 2, 3, 4, false], (1 + 1 / 3) / 4],
  [[1, 2, 3, 4, true], (1 + 2 / 3) / 4],
  [[3, 9, 3, 4, true], 1],
  [[0, 1, 0, 2, false], 0],
  [[0, 1, 1, 0, false], 0],
])('progress of %j', (args, progress) => expect(routineProgress(...args)).toBeCloseTo(progress));

// A hold takes precedence over sets in the text but not in the count: three sets on both sides
// read "2 x 30s" and make 6 series. Reps without sets give no text, yet count as one series.
test.each<[Partial<GymStep>, string, number]>([
  [{ segundosHold: 30, porLado: true, sets: 3 }, '2 x 30s', 6],
  [{ segundosHold: 30 }, '30s', 1],
  [{ sets: 3, reps: 12, porLado: true }, '3 x 12 (por lado)', 6],
  [{ sets: 4 }, '4 series', 4],
  [{ reps: 12 }, '', 1],
  [{ porLado: true }, '', 2],
])('the dose of %j is "%s"', (step, dose, series) => {
  initI18n('es');
  expect(setsReps({ name: '', ...step }, (key, values) => text(`gym:${key}` as 'gym:detail.sets', values))).toBe(dose);
  expect(totalSeries({ name: '', ...step })).toBe(series);
});

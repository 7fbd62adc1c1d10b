import type { GymRoutine, GymStep } from '@/api/gym';
import type { Translate } from '@/i18n/text';

type T = Translate<'gym'>;

/** How much of an exercise is done: "3 x 12 (por lado)", "30s". */
export function setsReps({ segundosHold, porLado, sets, reps }: GymStep, t: T): string {
  if (segundosHold) return `${porLado ? '2 x ' : ''}${segundosHold}s`;
  if (sets && reps) return `${sets} x ${reps}${porLado ? ` (${t('detail.perSide')})` : ''}`;
  return sets ? `${sets} ${t('detail.sets')}` : '';
}

/** How often an exercise is done in a workout: each side counts. */
export const totalSeries = ({ sets, porLado }: GymStep) => (sets || 1) * (porLado ? 2 : 1);

export const minutesOf = ({ estimatedMinutes }: GymRoutine) => (estimatedMinutes ? `${estimatedMinutes} min` : '');
export const stepCountOf = ({ steps = [] }: GymRoutine, t: T) => t('list.stepCount', { count: steps.length });

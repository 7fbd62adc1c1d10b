/*
 * Turns a plan into a routine with concrete steps. A plan comes from the fixed list PLANS or from
 * planFor, which reads keywords out of a free description. compose then keeps the exercises that
 * the given machines allow, orders them by the plan's aims and adds them until the time is filled.
 * Names and descriptions go through plain before they meet a pattern, so the patterns are written
 * without accents or capitals.
 */
import type { GymEquipment, GymGroup, GymRoutine, GymStep } from '@/api/gym';
import { capital, plain } from '../../domain';
import { EXERCISES, MACHINES, type Aim, type Exercise } from './exercises';

type Level = 'Principiante' | 'Intermedio' | 'Avanzado';
/**
 * Whoever stores the routine adds the identity, the status and the time of change.
 */
type Composed = Omit<GymRoutine, '_id' | 'status' | 'updatedAt'>;

interface Plan {
  group: GymGroup;
  title: string;
  description: string;
  level: Level;
  /** What it trains, the most important first; empty for a bit of everything. */
  aims: readonly Aim[];
  /**
   * The time to fill. The routine's estimatedMinutes is worked out from its steps and can differ.
   */
  minutes: number;
}

const plan = (
  group: GymGroup,
  level: Level,
  minutes: number,
  aims: readonly Aim[],
  title: string,
  description: string,
): Plan => ({ group, level, minutes, aims, title, description });

/** The routines that are generated from a building's machines. */
export const PLANS: Plan[] = [
  plan('NIVEL', 'Principiante', 20, [], 'Primeros pasos', 'Para conocer las máquinas, sin prisa y con poco peso.'),
  plan('NIVEL', 'Intermedio', 35, [], 'Cuerpo completo', 'Un poco de todo, para tres días a la semana.'),
  plan('NIVEL', 'Avanzado', 50, [], 'Fuerza completa', 'Más series y menos descanso, para quien ya entrena.'),
  plan('OBJETIVO', 'Intermedio', 30, ['piernas'], 'Piernas y glúteos', 'Para subir escaleras sin pensarlo.'),
  plan('OBJETIVO', 'Intermedio', 30, ['espalda', 'brazos'], 'Espalda y brazos', 'Para cargar las compras.'),
  plan('OBJETIVO', 'Intermedio', 30, ['resistencia'], 'Buen aire', 'A un ritmo en el que se pueda hablar.'),
  plan('OBJETIVO', 'Intermedio', 15, ['abdomen'], 'Abdomen firme', 'Centro fuerte, espalda tranquila.'),
  plan('OBJETIVO', 'Principiante', 15, ['movilidad'], 'Soltar el cuerpo', 'Estiramientos para cualquier día.'),
  plan('POBLACION', 'Principiante', 20, ['movilidad', 'piernas'], 'Adultos mayores', 'Siempre con apoyo cerca.'),
  plan('POBLACION', 'Principiante', 15, ['espalda', 'movilidad'], 'Después de la oficina', 'Tras un día sentado.'),
  plan('POBLACION', 'Intermedio', 30, ['piernas', 'abdomen'], 'Para quienes corren', 'Los días en que no se corre.'),
  plan('POBLACION', 'Principiante', 20, ['pecho', 'piernas'], 'Jóvenes que empiezan', 'Técnica antes que peso.'),
  plan('TIEMPO', 'Intermedio', 10, ['resistencia', 'abdomen'], 'Antes del trabajo', 'Corta y sin excusas.'),
  plan('TIEMPO', 'Intermedio', 20, ['piernas', 'pecho'], 'Al mediodía', 'Entra, entrena y vuelve a la mesa.'),
  plan('TIEMPO', 'Intermedio', 45, [], 'Sábado con calma', 'Para cuando hay tiempo de sobra.'),
];

/**
 * With a set of 40 seconds, an exercise with repetitions takes 2 × (40 + 60) = 200 seconds for a
 * beginner and 4 × (40 + 30) = 280 at the top level.
 */
const DOSE: Record<Level, { sets: number; restSec: number }> = {
  Principiante: { sets: 2, restSec: 60 },
  Intermedio: { sets: 3, restSec: 45 },
  Avanzado: { sets: 4, restSec: 30 },
};
/** Rough duration of a set, in seconds. */
const SET = 40;

/**
 * Takes aims and machine off, so that neither reaches the stored step, and copies the rest.
 */
function stepOf({ aims, machine, ...step }: Exercise, level: Level, imageUrl?: string): GymStep {
  const { sets, restSec } = DOSE[level];
  // An exercise of more than a minute is done once, without sets and rests.
  return (step.segundosHold ?? 0) > 60 ? { ...step, imageUrl } : { ...step, imageUrl, sets, restSec };
}
/**
 * A step without sets counts once and without rest. A side plank of 20 seconds at the middle level
 * takes 3 × 2 × (20 + 45) = 390 seconds, as the rest counts for each side. Repetitions don't
 * change the estimate.
 */
const secondsOf = ({ sets = 1, porLado, segundosHold = SET, restSec = 0 }: GymStep) =>
  sets * (porLado ? 2 : 1) * (segundosHold + restSec);

/**
 * Fills a plan's time with exercises that the machines allow. `place` is a photo of another area than the gym: the
 * routine then does without machines.
 */
export function compose(
  { aims, minutes, ...told }: Plan,
  machines: readonly Pick<GymEquipment, 'name' | 'imageUrl'>[],
  place?: string,
): Composed {
  const doable = EXERCISES.flatMap((exercise) => {
    const used = exercise.machine && machines.find(({ name }) => exercise.machine!.test(plain(name)));
    if (exercise.machine && (!used || place)) return [];
    return { exercise, imageUrl: place ?? used?.imageUrl };
  });
  // The position of the first aim that the exercise serves. For back and arms, a pulldown gets 0,
  // a biceps curl 1 and a squat 2, so exercises outside the aims only fill what time is left.
  const rank = ({ exercise }: (typeof doable)[number]) => {
    const best = aims.findIndex((aim) => exercise.aims.includes(aim));
    return best < 0 ? aims.length : best;
  };
  // Without aims, there is one exercise for each part of the body before the second for any.
  const seen: Partial<Record<Aim, number>> = {};
  // Numbers the exercises within their first aim, in catalogue order: the squat may be 1 for the
  // legs and the glute bridge 2.
  const turns = new Map(
    doable.map(({ exercise }) => [exercise, (seen[exercise.aims[0]] = (seen[exercise.aims[0]] ?? 0) + 1)]),
  );
  const turn = ({ exercise }: (typeof doable)[number]) => (aims.length ? 0 : turns.get(exercise)!);
  // Sorts a copy. Ties keep the catalogue's order, as the sort is stable.
  const ordered = [...doable].sort((a, b) => rank(a) - rank(b) || turn(a) - turn(b));

  const steps: GymStep[] = [];
  let seconds = 0;
  for (const { exercise, imageUrl } of ordered) {
    const step = stepOf(exercise, told.level, imageUrl);
    // The first three go in even if they exceed the time. After that a step that doesn't fit is
    // passed over, not the end of the search, since a shorter one may still fit.
    if (steps.length >= 3 && seconds + secondsOf(step) > minutes * 60) continue;
    steps.push(step);
    seconds += secondsOf(step);
    // This also ends a routine before three steps: treadmill and bicycle, 300 seconds each, fill a
    // plan of 10 minutes.
    if (seconds >= minutes * 60) break;
  }
  // To the nearest five minutes, and at least five: 1530 seconds become 25 minutes.
  return { ...told, estimatedMinutes: Math.max(5, Math.round(seconds / 300) * 5), steps };
}

/**
 * The order of these rows becomes the order of a plan's aims, whatever the order of the words:
 * "abdomen y piernas" gives legs first.
 */
const AIMS: [Aim, RegExp][] = [
  ['piernas', /pierna|gluteo|rodilla|cadera/],
  ['brazos', /brazo|biceps|triceps|hombro/],
  ['espalda', /espalda|postura/],
  ['pecho', /pecho|pectoral/],
  ['abdomen', /abdom|core|cintura/],
  ['resistencia', /cardio|resistencia|(bajar|perder) (de )?peso|quemar|sudar|correr|aire/],
  ['movilidad', /movilidad|estira|yoga|flexib|relaj/],
];
const PEOPLE = /mayores|abuel|nin[oa]s|joven|adolesc|embaraz|oficina|corredor/;

/** Reads a plan off the administration's own description. */
export function planFor(description: string): Plan {
  const words = plain(description);
  // Stays false when no level is named, so that the group below can tell a stated level from the
  // default. Beginner's words win over advanced ones.
  const told = /principiante|empez|empiez|suave|basic/.test(words)
    ? 'Principiante'
    : /avanzad|intens/.test(words) && 'Avanzado';
  const aims = AIMS.filter(([, known]) => known.test(words)).map(([aim]) => aim);
  // Zero means that no duration was given.
  const minutes = Number(/(\d+)\s*min/.exec(words)?.[1] ?? 0);
  // The title is the first piece with any text in it: ", con pesas" gives "con pesas". A
  // description of nothing but separators is used whole.
  const first = description.split(/[,.;\n]/).find((part) => part.trim()) ?? description;
  // The first match decides the group: people, then aims, then level, then time. The duration is
  // 30 minutes if none was given and is held between 5 and 90, so "120 min" becomes 90.
  return {
    group: PEOPLE.test(words)
      ? 'POBLACION'
      : aims.length
        ? 'OBJETIVO'
        : told
          ? 'NIVEL'
          : minutes
            ? 'TIEMPO'
            : 'OBJETIVO',
    title: capital(first.trim().slice(0, 80)),
    description,
    level: told || 'Intermedio',
    aims,
    minutes: Math.min(Math.max(minutes || 30, 5), 90),
  };
}

/** Stands in for image recognition: guesses the machine on a photo by the file's name. */
export const recognise = (fileName: string) => MACHINES.find(([, words]) => words.test(plain(fileName)))?.[0] ?? '';

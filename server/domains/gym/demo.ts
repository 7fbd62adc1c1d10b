/*
 * Builds the gym that the demo starts with: machines with drawn photos, and routines composed for
 * them from part of PLANS. The machines have to exist first, because demoRoutines gets them as an
 * argument and compose picks exercises by their names.
 */
import { drawing, type Demo } from '../../demo';
import { DAY, type New } from '../../domain';
import { compose, PLANS } from './compose';
import type { StoredMachine, StoredRoutine } from './records';

/**
 * Taken from the parameter of drawing, so the shapes below are checked against what it accepts.
 */
type Shapes = Parameters<typeof drawing>[1];

const STEEL = [70, 78, 92] as const;
const DARK = [38, 44, 56] as const;
const GOLD = [226, 168, 62] as const;
/**
 * The width is the whole thickness, while reach goes to each side of the line: 0.3 becomes 0.15.
 */
const bar = (x1: number, y1: number, x2: number, y2: number, width = 0.14, colour: Shapes[0]['colour'] = STEEL) => ({
  at: [x1, y1, x2, y2] as const,
  reach: width / 2,
  colour,
});
/**
 * A shape with a single point; its reach is the radius and isn't halved.
 */
const disc = (x: number, y: number, reach: number, colour: Shapes[0]['colour'] = DARK) => ({
  at: [x, y] as const,
  reach,
  colour,
});

/** The photos of the demo gym's machines, drawn from bars and discs. */
const MACHINES: Record<string, Shapes> = {
  Caminadora: [bar(0.8, 2.3, 3, 2.3, 0.3, DARK), bar(3, 2.3, 3.2, 1), bar(2.7, 1, 3.3, 0.9, 0.2, GOLD)],
  'Bicicleta estática': [
    disc(2.9, 1.9, 0.55),
    disc(2.9, 1.9, 0.35, STEEL),
    bar(1.2, 2.5, 3.2, 2.5),
    bar(1.5, 2.5, 1.7, 1.2),
    bar(1.6, 1.9, 2.9, 1.9),
    bar(2.9, 1.9, 2.7, 0.8),
    bar(1.4, 1.15, 2, 1.15, 0.22, GOLD),
    bar(2.4, 0.8, 2.9, 0.8, 0.14, GOLD),
  ],
  'Prensa de piernas': [
    bar(0.8, 2.5, 3.3, 2.5),
    bar(1, 2.4, 2.9, 0.9, 0.16),
    bar(2.6, 0.6, 3.2, 1.4, 0.22, GOLD),
    bar(0.9, 1.4, 1.4, 2.2, 0.3, DARK),
    disc(2.3, 1, 0.3),
  ],
  'Polea alta': [
    bar(1.2, 2.6, 1.2, 0.5),
    bar(2.9, 2.6, 2.9, 0.5),
    bar(1.2, 0.5, 2.9, 0.5),
    bar(2.05, 0.5, 2.05, 1.2, 0.05, DARK),
    bar(1.6, 1.2, 2.5, 1.2, 0.1, GOLD),
    bar(1.8, 2.2, 2.3, 2.2, 0.24, DARK),
  ],
  Mancuernas: [
    bar(1.1, 1.1, 2.9, 1.1),
    disc(1.1, 1.1, 0.38),
    disc(2.9, 1.1, 0.38),
    bar(1.1, 2.1, 2.9, 2.1, 0.14, GOLD),
    disc(1.1, 2.1, 0.38),
    disc(2.9, 2.1, 0.38),
  ],
  'Banco ajustable': [
    bar(1.4, 2.5, 1.4, 2),
    bar(2.6, 2.5, 2.6, 2),
    bar(1.1, 1.9, 2.4, 1.9, 0.3, GOLD),
    bar(2.6, 1.8, 3.3, 0.9, 0.3, GOLD),
  ],
};

/**
 * Each key serves as the machine's name and its file name. It must match a pattern in
 * exercises.ts, or the exercises for that machine are left out of the demo routines.
 */
export const demoMachines = ({ building, uploads }: Demo): New<StoredMachine>[] =>
  Object.entries(MACHINES).map(([name, shapes]) => {
    // The floor is the same for each photo: a strip 0.5 thick around 2.85, thus from 2.6 down to
    // 3.1.
    const photo = () => drawing([212, 216, 222], [bar(0, 2.85, 4, 2.85, 0.5, [168, 142, 116]), ...shapes]);
    return { name, imageUrl: uploads.keep(photo, `${name}.png`).url, propertyId: building._id };
  });

/** Most routines are published, some are still drafts. */
export const demoRoutines = (
  { building, clock }: Demo,
  machines: Parameters<typeof compose>[1],
): New<StoredRoutine>[] => {
  const made = clock.iso(-12 * DAY);
  // Leaves out every third plan, so ten of the fifteen remain. In the map, `at` counts those ten:
  // positions 3 and 7 become drafts, the other eight are published.
  return PLANS.filter((_, at) => at % 3 !== 2).map((each, at) => ({
    ...compose(each, machines),
    status: at % 4 < 3 ? 'PUBLISHED' : 'DRAFT',
    propertyId: building._id,
    createdAt: made,
    updatedAt: made,
  }));
};

/*
 * Holds the catalogue that routines are put together from: what each exercise trains, how it is
 * done and which machine it needs. Exercises borrow their pattern from MACHINES, so the same words
 * recognise a photo and decide whether a gym has the machine. The first matching row of MACHINES
 * wins: a name with both "mancuerna" and "banco" is taken for the dumbbells. Order matters in
 * EXERCISES too, since compose settles ties by it.
 */
import type { GymStep } from '@/api/gym';

/**
 * A new value also needs a row in AIMS in compose.ts before planFor can find it in a description.
 * The compiler won't ask for it, as AIMS is a plain list.
 */
export type Aim = 'piernas' | 'brazos' | 'espalda' | 'pecho' | 'abdomen' | 'resistencia' | 'movilidad';

/**
 * A routine's step before it has a photo and a dose. Entries leave out sets and restSec: stepOf
 * sets them by level, unless the exercise is held for more than a minute.
 */
export interface Exercise extends Omit<GymStep, 'imageUrl'> {
  /**
   * Each entry has at least one. For a plan with aims, a match at any position counts; for a plan
   * without, compose takes turns by the first one alone, so put the main part of the body there.
   */
  aims: readonly Aim[];
  /** Matches the names of the machine that it needs, if any. */
  machine?: RegExp;
  /**
   * Required for each exercise, whatever GymStep asks for, and copied to the step unchanged.
   */
  comoHacer: string[];
}

/** Machines, with the words by which they are recognised in the name of a machine or photo. */
export const MACHINES: [name: string, words: RegExp][] = [
  ['Caminadora', /caminadora|trotadora|cinta|treadmill/],
  ['Bicicleta estática', /bici|spinning|bike/],
  ['Elíptica', /eliptic|elliptic/],
  ['Remo', /remo|rower|rowing/],
  ['Prensa de piernas', /prensa|leg ?press/],
  ['Polea alta', /polea|jalon|pulldown|cable/],
  ['Mancuernas', /mancuerna|dumbbell|pesas/],
  ['Banco ajustable', /banco|banca|bench/],
];
/**
 * Looks for the exact name. A misspelt one gives undefined, and the exercise then counts as one
 * that needs no machine and is offered in any gym. It runs while EXERCISES is being built, so it
 * and MACHINES have to stay above that list.
 */
const machine = (name: string) => MACHINES.find(([known]) => known === name)?.[1];

/**
 * Exercises on machines come first, so they win ties over those on the floor. The floor exercises
 * serve all seven aims between them, which lets compose fill a routine for a gym without a
 * matching machine or for a photo of another place. A hold of exactly 60 seconds, as in "Marcha en
 * el lugar", still gets sets and rests; 180 seconds are done once.
 */
export const EXERCISES: Exercise[] = [
  {
    name: 'Caminata a paso ligero',
    machine: machine('Caminadora'),
    aims: ['resistencia'],
    segundosHold: 300,
    comoHacer: ['Empieza despacio y sube la velocidad cada minuto.', 'Espalda recta, sin colgarte de las barras.'],
  },
  {
    name: 'Pedaleo constante',
    machine: machine('Bicicleta estática'),
    aims: ['resistencia', 'piernas'],
    segundosHold: 300,
    comoHacer: ['Ajusta el asiento: la pierna queda casi estirada abajo.', 'Mantén un ritmo en el que puedas hablar.'],
  },
  {
    name: 'Elíptica a ritmo parejo',
    machine: machine('Elíptica'),
    aims: ['resistencia'],
    segundosHold: 240,
    comoHacer: ['Apoya toda la planta del pie.', 'Empuja y jala con los brazos a la vez.'],
  },
  {
    name: 'Remo',
    machine: machine('Remo'),
    aims: ['resistencia', 'espalda'],
    segundosHold: 180,
    comoHacer: ['Empuja primero con las piernas y luego jala con los brazos.', 'Regresa despacio.'],
  },
  {
    name: 'Prensa de piernas',
    machine: machine('Prensa de piernas'),
    aims: ['piernas'],
    reps: 12,
    comoHacer: ['Pies al ancho de los hombros.', 'No estires las rodillas por completo.'],
  },
  {
    name: 'Jalón al pecho',
    machine: machine('Polea alta'),
    aims: ['espalda', 'brazos'],
    reps: 12,
    comoHacer: ['Baja la barra hasta la clavícula.', 'Junta los omóplatos y sube despacio.'],
  },
  {
    name: 'Curl de bíceps',
    machine: machine('Mancuernas'),
    aims: ['brazos'],
    reps: 12,
    comoHacer: ['Codos pegados al cuerpo.', 'Baja en tres segundos.'],
  },
  {
    name: 'Remo con mancuerna',
    machine: machine('Mancuernas'),
    aims: ['espalda'],
    reps: 10,
    porLado: true,
    comoHacer: ['Apoya una mano y mantén la espalda plana.', 'Sube el codo hacia el techo.'],
  },
  {
    name: 'Zancada con mancuernas',
    machine: machine('Mancuernas'),
    aims: ['piernas'],
    reps: 10,
    porLado: true,
    comoHacer: ['Da un paso largo y baja recto.', 'La rodilla de adelante no pasa de la punta del pie.'],
  },
  {
    name: 'Press de pecho en banco',
    machine: machine('Banco ajustable'),
    aims: ['pecho', 'brazos'],
    reps: 10,
    comoHacer: ['Pies firmes en el piso.', 'Baja hasta que los codos queden a la altura del banco.'],
  },
  {
    name: 'Sentadilla',
    aims: ['piernas'],
    reps: 12,
    comoHacer: ['Siéntate hacia atrás, como en una silla.', 'Talones en el piso todo el tiempo.'],
  },
  {
    name: 'Puente de glúteos',
    aims: ['piernas', 'abdomen'],
    reps: 15,
    comoHacer: ['Acostado, pies cerca del cuerpo.', 'Sube la cadera y aprieta dos segundos.'],
  },
  {
    name: 'Flexiones con apoyo',
    aims: ['pecho', 'brazos'],
    reps: 10,
    comoHacer: ['Apoya las rodillas si te hace falta.', 'Cuerpo en línea recta.'],
  },
  {
    name: 'Nadador en el piso',
    aims: ['espalda'],
    reps: 12,
    comoHacer: ['Boca abajo, levanta brazo y pierna contrarios.', 'Mira al piso.'],
  },
  {
    name: 'Plancha',
    aims: ['abdomen'],
    segundosHold: 30,
    comoHacer: ['Codos bajo los hombros.', 'Aprieta el abdomen y respira.'],
  },
  {
    name: 'Plancha lateral',
    aims: ['abdomen'],
    segundosHold: 20,
    porLado: true,
    comoHacer: ['Apoya un codo y levanta la cadera.', 'Si cuesta, dobla las rodillas.'],
  },
  {
    name: 'Marcha en el lugar',
    aims: ['resistencia', 'movilidad'],
    segundosHold: 60,
    comoHacer: ['Sube las rodillas hasta donde te sientas bien.', 'Acompaña con los brazos.'],
  },
  {
    name: 'Círculos de hombros y cadera',
    aims: ['movilidad'],
    reps: 10,
    comoHacer: ['Lentos y amplios, hacia un lado y hacia el otro.'],
  },
  {
    name: 'Estiramiento de piernas',
    aims: ['movilidad', 'piernas'],
    segundosHold: 30,
    porLado: true,
    comoHacer: ['Pierna estirada, inclínate desde la cadera.', 'Sin rebotes: debe tirar, no doler.'],
  },
  {
    name: 'Estiramiento de espalda',
    aims: ['movilidad', 'espalda'],
    segundosHold: 30,
    comoHacer: ['De rodillas, estira los brazos hacia adelante.', 'Deja caer el pecho y respira hondo.'],
  },
];

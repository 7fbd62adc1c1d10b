import * as icons from './icons';
import { SEASONS } from './season/seasons';

// All that is drawn in lines: what it is drawn with weighs more than the sign-in form.

const all = { icons, SEASONS };
export type Drawings = typeof all;

/** On a phone they are always there. */
export const drawingsAtHand = (): Drawings | undefined => all;
export const loadDrawings = async (): Promise<Drawings> => all;

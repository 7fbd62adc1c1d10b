import * as icons from './icons';
import { SEASONS } from './season/seasons';

// Icons and seasonal drawings, apart from the rest of the app: the SVG library weighs more than the sign-in form.

const all = { icons, SEASONS };
export type Drawings = typeof all;

/** Undefined until they are loaded, which only happens in browsers: see drawings.web.ts. */
export const drawingsAtHand = (): Drawings | undefined => all;
export const loadDrawings = async (): Promise<Drawings> => all;

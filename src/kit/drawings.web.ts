/*
 * Loads the drawings on demand and keeps them in `atHand` for synchronous reads.
 */
import type * as phone from './drawings';

let atHand: phone.Drawings | undefined;

export const drawingsAtHand: typeof phone.drawingsAtHand = () => atHand;

export const loadDrawings: typeof phone.loadDrawings = async () => {
  const [icons, { SEASONS }] = await Promise.all([import('./icons'), import('./season/seasons')]);
  // Overlapping calls all get the first stored object.
  return (atHand ??= { icons, SEASONS });
};

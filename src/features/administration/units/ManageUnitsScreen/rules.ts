import type { UnitRules } from '@/api/units';

/** One range of floors with its towers and models, as it is typed. */
export interface Rule {
  floorFrom: string;
  floorTo: string;
  towers: string;
  models: string;
}
export const emptyRule: Rule = { floorFrom: '', floorTo: '', towers: '', models: '' };

/** "100, 200" → ["100", "200"] */
const namesIn = (text: string) =>
  text
    .split(',')
    .map((name) => name.trim())
    .filter(Boolean);

export const readRule = ({ floorFrom, floorTo, towers, models }: Rule): UnitRules => ({
  floorFrom: parseInt(floorFrom, 10),
  floorTo: parseInt(floorTo, 10),
  towers: namesIn(towers),
  models: namesIn(models),
});

/** The errors of a rule: for each field the key of the text. */
export function wrongWith(rule: Rule) {
  const { floorFrom, floorTo, towers, models } = readRule(rule);
  const incomplete = 'units.invalidTowerModel' as const;
  return {
    floorFrom:
      Number.isNaN(floorFrom) || Number.isNaN(floorTo)
        ? ('units.floorsRequired' as const)
        : floorFrom > floorTo && ('units.invalidRange' as const),
    towers: !towers.length && incomplete,
    models: !models.length && incomplete,
  };
}

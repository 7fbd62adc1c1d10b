import { text } from '@/i18n/text';

/** How cold the person who books an area may have it. */
export const CLIMATE_CHOICES = ['VERY_COLD', 'COLD', 'LESS_COLD', 'OFF'] as const;
export type ClimateChoice = (typeof CLIMATE_CHOICES)[number];
export const DEFAULT_CLIMATE: ClimateChoice = 'COLD';

/** Empty for a choice that the app doesn't know. */
export const climateLabel = (choice?: string) =>
  CLIMATE_CHOICES.some((each) => each === choice)
    ? text(`reservations:climate.choices.${choice as ClimateChoice}`)
    : '';

/*
 * Holds the ready-made majorities that a poll can ask for, as a percentage of units present and up
 * to date, of aliquots, or of the building's units.
 */
import type { MajorityPreset } from '@/api/assembly';

const LAW = 'Ley 284, artículo 20';

/**
 * SIMPLE has to be exceeded: 3 of 6 present are 50 percent, and no majority.
 */
export const PRESETS: Record<string, MajorityPreset> = {
  SIMPLE: {
    label: 'Mayoría simple',
    legalReference: LAW,
    percentage: 50,
    basis: 'PRESENT_UP_TO_DATE',
    description: 'Más de la mitad de los presentes al día',
  },
  QUALIFIED_ALIQUOT: {
    label: 'Mayoría calificada por alícuotas',
    legalReference: LAW,
    percentage: 66.67,
    basis: 'ALIQUOT',
    description: 'Al menos dos tercios de las alícuotas del edificio',
  },
  QUALIFIED_UNITS: {
    label: 'Mayoría calificada por unidades',
    legalReference: LAW,
    percentage: 66.67,
    basis: 'TOTAL_ALL',
    description: 'Al menos dos tercios de todas las unidades',
  },
};

/** Kinds of neighbour services, in the order in which screens offer them. */
export const SERVICE_CATEGORIES = [
  'PLOMERIA',
  'PLOMERIA_GAS',
  'ELECTRICIDAD',
  'SUPER',
  'CARWASH',
  'COMIDA',
  'JARDINERIA',
  'LIMPIEZA',
  'NINERA',
  'PINTURA',
  'CERRAJERIA',
  'AIRE',
  'FLETES',
  'OTRO',
] as const;
export type ServiceCategory = (typeof SERVICE_CATEGORIES)[number];

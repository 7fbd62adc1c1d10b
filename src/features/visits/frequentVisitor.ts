import { text } from '@/i18n/text';

/** Records keep the Spanish label, whatever the language; the keys translate it. */
export const RELATIONSHIP_KEYS = {
  Familiar: 'family',
  'Empleada doméstica': 'maid',
  Niñera: 'nanny',
  Conductor: 'driver',
  Proveedor: 'provider',
  'Enfermero/a': 'nurse',
  Tutor: 'tutor',
  'Amigo/a': 'friend',
  Otro: 'other',
} as const;

/** The translated relationship. One that the app doesn't know is shown as it is stored. */
export function relLabel(stored: string | undefined): string {
  const known = Object.hasOwn(RELATIONSHIP_KEYS, stored ?? '');
  return known
    ? text(`owner:relationships.${RELATIONSHIP_KEYS[stored as keyof typeof RELATIONSHIP_KEYS]}`)
    : (stored ?? '');
}

// The catalog has a text for each day; the compiler can't follow a number to it.
export const shortDay = (day: number) => text(`owner:days.short.${day as 0}`);
export const longDay = (day: number) => text(`owner:days.long.${day as 0}`);

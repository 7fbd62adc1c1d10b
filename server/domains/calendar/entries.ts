/*
 * Defines how a written calendar entry is stored and fills its table with samples. `StoredEntry`
 * adds to the fields of the form what ties an entry to its building, author and source. The
 * samples are laid out around the clock's today.
 */
import type { CalendarFields } from '@/api/calendar';
import { DAY, table } from '../../domain';

/** An entry that the administration made in the calendar. Its days are keys, not instants. */
export interface StoredEntry extends CalendarFields {
  _id: string;
  propertyId: string;
  /**
   * The last day of works that take several. Left out for a single day.
   */
  endDate?: string;
  createdBy?: string;
  /** The announcement that it was detected in. */
  sourceRef?: string;
  createdAt?: string;
}

export const entryTable = table<StoredEntry>(({ building, second, clock }) => {
  // `more` comes last, so it can replace the defaults: the final sample moves to the second
  // building that way.
  const entry = (day: number, type: StoredEntry['type'], title: string, more: Partial<StoredEntry> = {}) => ({
    propertyId: building._id,
    type,
    title,
    date: clock.day(day),
    createdAt: clock.iso(-DAY),
    ...more,
  });
  // The calendar tests find "Pintura de la torre B" by its title and count on its span, from
  // yesterday to the day after tomorrow.
  return [
    entry(-8, 'EVENTO', 'Simulacro de evacuación', { time: '10:00' }),
    entry(-1, 'MANTENIMIENTO', 'Pintura de la torre B', { endDate: clock.day(2) }),
    entry(0, 'MANTENIMIENTO', 'Revisión de ascensores', {
      time: '09:00',
      description: 'Uno por torre: siempre queda otro en servicio.',
    }),
    entry(0, 'EVENTO', 'Entrega de tarjetas del estacionamiento', { time: '16:30', description: 'En la recepción.' }),
    entry(1, 'MANTENIMIENTO', 'Limpieza de tanques de agua', { time: '09:00' }),
    entry(5, 'MANTENIMIENTO', 'Fumigación de áreas comunes', { time: '08:00', reminderOffsetsHours: [48, 2] }),
    entry(9, 'EVENTO', 'Feria de reciclaje'),
    entry(1, 'MANTENIMIENTO', 'Cambio de bombillos', { propertyId: second._id }),
  ];
});

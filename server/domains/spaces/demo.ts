/*
 * Builds the areas that the demo starts with, six in the first building and one in the second. The
 * helper `space` in `demoSpaces` supplies common settings, so that an entry gives only what is
 * particular to it, and `hours` expands short texts into a schedule for the whole week. Rental
 * packages get new ids on each call, so nothing can count on the ids of an earlier one.
 */
import type { DaySchedule, Space, Weekday } from '@/api/spaces';
import type { Demo } from '../../demo';
import { newId, type New } from '../../domain';
import { WEEK } from './fields';
import type { StoredSpace } from './records';

/** A weekly schedule: the usual hours, and those of other days: "10:00-02:00", or '' if closed. */
function hours(usual: string, other: Partial<Record<Weekday, string>> = {}): Space['schedule'] {
  // A closed day still gets an opening and a closing time, taken from the usual hours, so that
  // both fields are filled. With '09:00-22:00' as usual it becomes `isOpen` false, `openTime`
  // '09:00' and `closeTime` '22:00'.
  const day = (open: string): DaySchedule => {
    const [openTime, closeTime] = (open || usual).split('-');
    return { isOpen: !!open, openTime, closeTime };
  };
  // `??` and not `||`: the text for a closed day is empty, and `||` would replace it by the usual
  // hours and open the day. Only days missing in `other` take the usual ones.
  return Object.fromEntries(WEEK.map((weekday) => [weekday, day(other[weekday] ?? usual)]));
}

/** Areas of every kind: with rental packages, paid, free, shared, air-conditioned, exclusive, switched off. */
export function demoSpaces({ building, second }: Demo): New<StoredSpace>[] {
  // `more` is spread last and overrides any default: the tennis court's slots last 30 minutes
  // instead of 60, and 'Azotea' moves to the second building by its `propertyId`. The schedule and
  // the empty lists are made anew in each call, so no two areas share them and changing one leaves
  // the others alone.
  const space = (name: string, icon: string, more: Partial<StoredSpace>): New<StoredSpace> => ({
    name,
    icon,
    propertyId: building._id,
    isActive: true,
    slotDurationMinutes: 60,
    bufferMinutes: 0,
    cost: 0,
    requiresApproval: false,
    maxAdvanceDays: 30,
    windowOpenTime: '00:00',
    cancellationCutoffHours: 0,
    allowMultiSlot: false,
    allowPartial: true,
    allowEvents: true,
    securityReminderMinutes: 45,
    schedule: hours('08:00-22:00'),
    rentalOptions: [],
    manuals: [],
    ...more,
  });

  // `programmeTable` looks up 'Salón de fiestas' and 'Sala de yoga' by exactly these names in the
  // table of areas, and throws if one isn't there. A package's minutes must be a multiple of its
  // area's slot, as `checkPackages` demands: 240 and 360 are four and six slots of 60. The package
  // for the full day has null instead.
  return [
    space('Salón de fiestas', 'music', {
      description: 'Salón climatizado con cocina, barra y baños propios.',
      usageRules: 'La música baja a las 11 p. m. Entrega el salón barrido y sin basura.',
      securityInstructions: 'Pide la lista de invitados y revisa el salón al cierre.',
      capacity: 80,
      bufferMinutes: 60,
      requiresApproval: true,
      maxAdvanceDays: 90,
      cancellationCutoffHours: 72,
      allowPartial: false,
      schedule: hours('10:00-23:00', { friday: '10:00-02:00', saturday: '10:00-02:00' }),
      rentalOptions: [
        {
          _id: newId(),
          name: 'Reunión familiar',
          description: 'Mesas y sillas para 25.',
          maxPeople: 25,
          durationMinutes: 240,
          price: 60,
          deposit: 100,
          extraHoursPrice: 25,
          maxExtraHours: 2,
          isActive: true,
        },
        {
          _id: newId(),
          name: 'Fiesta',
          description: 'Con barra y equipo de sonido.',
          maxPeople: 60,
          durationMinutes: 360,
          price: 140,
          deposit: 150,
          extraHoursPrice: 40,
          maxExtraHours: 2,
          isActive: true,
        },
        {
          _id: newId(),
          name: 'Día completo',
          maxPeople: 80,
          fullDay: true,
          durationMinutes: null,
          price: 260,
          deposit: 200,
          isActive: true,
        },
      ],
    }),
    space('Terraza BBQ', 'flame', {
      description: 'Dos parrillas a gas y mesa para veinte.',
      usageRules: 'Cierra el gas y limpia la parrilla al terminar.',
      securityInstructions: 'Verifica que el gas quede cerrado.',
      capacity: 20,
      bufferMinutes: 60,
      cost: 25,
      cancellationCutoffHours: 24,
      maxReservationsPerWeek: 2,
      allowMultiSlot: true,
      maxSlotsPerReservation: 5,
      allowPartial: false,
      schedule: hours('09:00-22:00', { monday: '' }),
    }),
    space('Cancha de tenis', 'volleyball', {
      description: 'Cancha dura con luces.',
      usageRules: 'Solo con zapatos de suela clara.',
      capacity: 4,
      slotDurationMinutes: 30,
      maxReservationsPerDay: 2,
      cancellationCutoffHours: 2,
      allowMultiSlot: true,
      maxSlotsPerReservation: 3,
      schedule: hours('06:00-21:00'),
    }),
    space('Sala de yoga', 'flower-2', {
      description: 'Piso de madera, espejos y aire acondicionado.',
      usageRules: 'Entra sin zapatos. Las colchonetas se limpian después de usarlas.',
      capacity: 12,
      schedule: hours('06:00-21:00'),
    }),
    space('Sala de reuniones', 'armchair', {
      description: 'Mesa para diez y pantalla.',
      capacity: 10,
      allowMultiSlot: true,
      allowPartial: false,
      allowEvents: false,
      schedule: hours('08:00-20:00', { sunday: '' }),
    }),
    space('Sala de cine', 'clapperboard', { capacity: 16, isActive: false }),
    space('Azotea', 'sun', { propertyId: second._id, capacity: 30 }),
  ];
}

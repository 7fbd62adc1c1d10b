/*
 * Checks what an area's form sends and turns it into the values to store. `FIELDS` pairs each
 * field with a function that takes the raw value; small factories such as `named` and `count` make
 * these functions from a label and limits. Each of them sees a single field, so the rule that ties
 * rental packages to the slot length is apart, in `checkPackages`, which needs both values.
 */
import type { DaySchedule, RentalOption, Space, Suspension, Weekday } from '@/api/spaces';
import {
  anyText,
  dayKey,
  fail,
  flag,
  list,
  newId,
  number,
  orNull,
  record,
  text,
  timeOfDay,
  whole,
  type Checks,
} from '../../domain';
import type { StoredSpace } from './records';

/**
 * Positions here aren't the weekday numbers of the air conditioners' schedules, where 0 is Sunday.
 */
export const WEEK: Weekday[] = ['monday', 'tuesday', 'wednesday', 'thursday', 'friday', 'saturday', 'sunday'];

const named = (what: string, max?: number) => (value: unknown) => text(value, what, max);
const emptied = (what: string) => (value: unknown) => anyText(value, what);
/**
 * The slot length passes 1 as `min` because `checkPackages` divides by it: a remainder by 0 is
 * NaN, which would let every package through.
 */
const count =
  (what: string, min = 0) =>
  (value: unknown) =>
    whole(value, what, { min, max: 9999 });
const amount = (what: string) => (value: unknown) => number(value, what, { min: 0 });

const day = (value: unknown): DaySchedule => {
  const { isOpen, openTime, closeTime } = record(value, 'horario');
  // The times aren't compared, since an area may close after midnight, as with '10:00-02:00'.
  return { isOpen: flag(isOpen), openTime: timeOfDay(openTime), closeTime: timeOfDay(closeTime) };
};
const schedule = (value: unknown): StoredSpace['schedule'] => {
  const sent = record(value, 'horario');
  // Days that weren't sent are left out, not stored as closed, and keys that aren't weekdays are
  // dropped.
  return Object.fromEntries(WEEK.filter((each) => sent[each]).map((each) => [each, day(sent[each])]));
};

export const suspension = (value: unknown): Suspension => {
  const { startDate, endDate, reason } = record(value, 'suspensión');
  const days = { startDate: dayKey(startDate, 'desde'), endDate: dayKey(endDate, 'hasta') };
  // Day keys such as '2027-03-08' sort as text in the order of time. Equal dates pass: that is a
  // suspension of one day.
  if (days.endDate < days.startDate) fail(400, 'La fecha de fin no puede ser anterior al inicio.', 'INVALID');
  return { ...days, reason: anyText(reason, 'motivo', 200) };
};

const rentalOption = (value: unknown): RentalOption => {
  const sent = record(value, 'opciones de renta');
  const fullDay = flag(sent.fullDay);
  // A package for the full day loses any price for extra hours. Without a price `maxExtraHours`
  // becomes null too, whereas a price of 0 counts as one and still needs a maximum from 1 to 12.
  const extraHoursPrice = fullDay ? null : orNull(amount('horas adicionales'))(sent.extraHoursPrice ?? null);
  // A package that comes with its `_id` keeps it when the form is saved again. It is active unless
  // `isActive` is exactly false.
  return {
    _id: typeof sent._id === 'string' ? sent._id : newId(),
    name: text(sent.name, 'nombre de la opción', 60),
    description: anyText(sent.description, 'descripción de la opción', 300),
    maxPeople: whole(sent.maxPeople, 'personas', { min: 1 }),
    fullDay,
    durationMinutes: fullDay ? null : whole(sent.durationMinutes, 'horas', { min: 1 }),
    price: amount('renta')(sent.price),
    deposit: amount('depósito')(sent.deposit ?? 0),
    extraHoursPrice,
    maxExtraHours:
      extraHoursPrice === null ? null : whole(sent.maxExtraHours, 'horas adicionales', { min: 1, max: 12 }),
    isActive: sent.isActive !== false,
  };
};

/** The fields of an area that its form can change. */
export const FIELDS: Partial<Checks<StoredSpace & Pick<Space, 'suspension'>>> = {
  name: named('nombre', 120),
  description: emptied('descripción'),
  usageRules: emptied('reglas'),
  securityInstructions: emptied('instrucciones'),
  icon: orNull(named('ícono', 60)),
  isActive: flag,
  slotDurationMinutes: count('duración del turno', 1),
  capacity: orNull(count('cupo')),
  cost: amount('costo'),
  requiresApproval: flag,
  cancellationCutoffHours: count('cancelación'),
  bufferMinutes: count('tiempo entre reservas'),
  maxReservationsPerDay: orNull(count('máximo por día')),
  maxReservationsPerWeek: orNull(count('máximo por semana')),
  schedule,
  securityReminderMinutes: count('recordatorio'),
  maxAdvanceDays: count('días de antelación'),
  windowOpenTime: (value) => timeOfDay(value),
  allowMultiSlot: flag,
  maxSlotsPerReservation: orNull(count('máximo de turnos')),
  allowPartial: flag,
  allowEvents: flag,
  rentalOptions: (value) => list(value, rentalOption, 'opciones de renta', 10),
  suspension: orNull(suspension),
};

/** 400 if a rental package doesn't last whole slots. */
export function checkPackages({ rentalOptions = [], slotDurationMinutes = 60 }: Partial<StoredSpace>) {
  // With slots of 60, a package of 90 minutes leaves 30 and is refused, and one of 240 leaves 0.
  // Full days have null and are skipped.
  const wrong = rentalOptions.find(({ durationMinutes }) => durationMinutes && durationMinutes % slotDurationMinutes);
  if (wrong) fail(400, `«${wrong.name}»: las horas tienen que ser un múltiplo del turno del área.`, 'INVALID');
}

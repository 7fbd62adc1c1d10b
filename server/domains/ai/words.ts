import type { Space, Weekday } from '../../../src/api/records';
import { MONTHS, weekdayOf, type Clock } from '../../domain';

const WEEK: readonly [Weekday, string][] = [
  ['monday', 'lunes'],
  ['tuesday', 'martes'],
  ['wednesday', 'miércoles'],
  ['thursday', 'jueves'],
  ['friday', 'viernes'],
  ['saturday', 'sábado'],
  ['sunday', 'domingo'],
];

/** "a, b y c" */
export const joined = (all: readonly string[], last = 'y') =>
  all.length > 1 ? `${all.slice(0, -1).join(', ')} ${last} ${all.at(-1)}` : (all[0] ?? '');

/** A sentence has one full stop, also after "p. m.". */
export const ended = (sentence: string) => sentence.replace(/\.?$/, '.');

/** "18:30" is "6:30 p. m.", which stays on one line. */
export function hourWords(time: string): string {
  const [hours, minutes] = time.split(':');
  return `${Number(hours) % 12 || 12}:${minutes}\u00a0${Number(hours) < 12 ? 'a' : 'p'}.\u00a0m.`;
}

/** "a las 6:30 p. m.", "a la 1:00 p. m." */
export const atHour = (time: string) => `a la${/^(?:01|13)/.test(time) ? '' : 's'} ${hourWords(time)}`;

/** Days and times as the assistant says them. */
export function timeWords(clock: Clock) {
  const day = (key: string) => {
    const [, month, date] = key.split('-').map(Number);
    const name = `${WEEK[(weekdayOf(key) + 6) % 7][1]} ${date} de ${MONTHS[month - 1]}`;
    const near = ['hoy', 'mañana'].find((_, ahead) => clock.day(ahead) === key);
    return near ? `${near}, ${name}` : `el ${name}`;
  };
  const hour = (instant: string) => hourWords(clock.timeOf(instant));
  return {
    day,
    hour,
    /** "mañana, sábado 2 de enero, a las 6:00 p. m." */
    moment: (instant: string) => `${day(clock.dayOf(instant))}, ${atHour(clock.timeOf(instant))}`,
    span: (from: string, to: string) => `de ${hour(from)} a ${hour(to)}`,
  };
}

/** A space's week, days of the same hours together: "lunes a jueves de 10:00 a. m. a 11:00 p. m.; viernes cerrado". */
export function hoursOf({ schedule }: Pick<Space, 'schedule'>): string {
  const runs: { days: string[]; hours: string }[] = [];
  for (const [weekday, name] of WEEK) {
    const { isOpen, openTime, closeTime } = schedule?.[weekday] ?? {
      isOpen: true,
      openTime: '08:00',
      closeTime: '22:00',
    };
    const hours = isOpen ? `de ${hourWords(openTime)} a ${hourWords(closeTime)}` : 'cerrado';
    if (runs.at(-1)?.hours === hours) runs.at(-1)!.days.push(name);
    else runs.push({ days: [name], hours });
  }
  if (runs.length === 1) return `todos los días ${runs[0].hours}`;
  return runs
    .map(({ days, hours }) => `${days.length > 2 ? `${days[0]} a ${days.at(-1)}` : joined(days)} ${hours}`)
    .join('; ');
}

import { formatDayLabel, formatTime } from '@/i18n/format';

/** A time that a full stop follows: without its own, as "6:00 p. m." has one. */
export const timeAtEnd = (instant: string) => formatTime(instant).replace(/\.$/, '');

/** A day after "del" or "hasta el", where "Hoy, lun 5 ene" doesn't read. */
export const dayInText = (day: string) => formatDayLabel(day, { relative: false });

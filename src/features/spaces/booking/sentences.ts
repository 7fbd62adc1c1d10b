import { formatDayLabel, formatTime } from '@/i18n/format';

/** A time for the end of a sentence: without its own full stop, or "6:00 p. m." would end in two. */
export const timeAtEnd = (instant: string) => formatTime(instant).replace(/\.$/, '');

/** A day after "del" or "hasta el", where "Hoy, lun 5 ene" doesn't read. */
export const dayInText = (day: string) => formatDayLabel(day, { relative: false });

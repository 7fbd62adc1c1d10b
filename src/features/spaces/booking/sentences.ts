import { formatDayLabel, formatTime } from '@/i18n/format';

/** A time before a full stop: "6:00 p. m." brings one of its own. */
export const timeAtEnd = (instant: string) => formatTime(instant).replace(/\.$/, '');

/** A day after "del" or "hasta el", where "Hoy, lun 5 ene" doesn't read. */
export const dayInText = (day: string) => formatDayLabel(day, { relative: false });

import { toHHMM } from '../fields/pickerValues';

/** "10:32 a. m." today, "3 may, 10:32 a. m." on another day, by the device's own clock and zone. */
export function formatLastUpdated(date: Date, language = 'es', now = new Date()): string {
  const sameDay = date.toDateString() === now.toDateString();
  try {
    const locale = language.startsWith('en') ? 'en-US' : 'es-PA';
    // Non-breaking spaces keep "a. m." in one line.
    const time = date.toLocaleTimeString(locale, { hour: 'numeric', minute: '2-digit' }).replace(/\s/g, '\u00a0');
    return sameDay ? time : `${date.toLocaleDateString(locale, { day: 'numeric', month: 'short' })}, ${time}`;
  } catch {
    const time = toHHMM(date);
    return sameDay ? time : `${date.getDate()}/${date.getMonth() + 1}, ${time}`;
  }
}

import type { CalendarCandidate } from '@/api/calendar';
import { addDays, dayKey, MONTHS, weekdayOf } from '../../domain';

const WEEKDAYS = ['domingo', 'lunes', 'martes', 'mi[eé]rcoles', 'jueves', 'viernes', 's[aá]bado'];
const WEEKDAY = WEEKDAYS.join('|');
/** The ways to write a day: "5 de marzo", "5/3", "jueves 5", "el jueves", "mañana". */
const DATE = new RegExp(
  [
    String.raw`(?:\b(?:${WEEKDAY}),? )?\b(?<day>\d{1,2}) de (?<month>${MONTHS.join('|')}|setiembre)(?: del? (?<year>\d{4}))?\b`,
    String.raw`(?:\b(?:${WEEKDAY}),? )?\b(?<day>\d{1,2})/(?<month>\d{1,2})(?:/(?<year>\d{4}))?\b`,
    String.raw`\b(?<weekday>${WEEKDAY}),? (?<day>\d{1,2})\b(?![:.]\d| ?[ap]\.? ?m\b)`,
    String.raw`(?<=\b(?:el|este) )(?<weekday>${WEEKDAY})\b`,
    String.raw`(?<!\b(?:la|esta) )\bmañana\b`,
  ].join('|'),
  'gi',
);
const TIME = /\b(\d{1,2})(?::(\d{2}))?\s*([ap])\.?\s?m\b|\b([01]?\d|2[0-3]):([0-5]\d)\b/i;
const WORKS = /manten|limpi|fumig|repar|arregl|pint|corte|suspen|revis|cambio de|instala|lavado/i;

const titleOf = (words: string) => [...words.trim()].slice(0, 100).join('');
const two = (number: number) => String(number).padStart(2, '0');

function timeIn(sentence: string): string | undefined {
  const [, hour, minutes = '00', half, hours24, minutes24] = TIME.exec(sentence) ?? [];
  if (half) return `${two((Number(hour) % 12) + (half.toLowerCase() === 'p' ? 12 : 0))}:${minutes}`;
  return hours24 && `${two(Number(hours24))}:${minutes24}`;
}

/** How many days ahead "el miércoles 17" is looked for. */
const SOON = 60;

/** The day key of a match. A missing month or year is taken from the next day that fits. */
function dayOf({ day, month, year, weekday }: Record<string, string | undefined>, today: string): string | undefined {
  if (weekday) {
    const wanted = WEEKDAYS.findIndex((name) => new RegExp(name, 'i').test(weekday));
    const ahead = Array.from({ length: SOON }, (_, days) => addDays(today, days + (day ? 0 : 1)));
    return ahead.find((key) => weekdayOf(key) === wanted && (!day || Number(key.slice(8)) === Number(day)));
  }
  if (!month) return addDays(today, 1);
  const number = Number(month) || MONTHS.indexOf(month.toLowerCase().replace('setiembre', 'septiembre')) + 1;
  const rest = `${two(number)}-${two(Number(day))}`;
  const thisYear = today.slice(0, 4);
  const told = year ?? (rest < today.slice(5) ? String(Number(thisYear) + 1) : thisYear);
  try {
    return dayKey(`${told}-${rest}`);
  } catch {
    return undefined; // "31/2", or a fraction
  }
}

const isSameWeekday = (one: string, other: string) => weekdayOf(one) === weekdayOf(other);

/** The future days that an announcement names. A single one gets its subject as title, several get their sentences. */
export function datesIn(text: string, today: string): CalendarCandidate[] {
  const subject = text.split('\n')[0].trim();
  const sentences = text.split(/\n|(?<=[^\s.]{3}[.!?])\s+(?=[¡¿A-ZÁÉÍÓÚÑ])/);
  const told = sentences.flatMap((sentence) =>
    [...sentence.matchAll(DATE)].map(({ groups = {} }) => ({
      sentence,
      date: dayOf(groups, today) ?? '',
      isVague: !!groups.weekday && !groups.day,
    })),
  );
  const found = new Map<string, CalendarCandidate>();
  for (const { sentence, isVague, date: next } of told) {
    // "Sin agua el viernes" gets its date from a sentence like "Será el viernes 17", if there is one.
    const exact = isVague && told.find((other) => other.date && !other.isVague && isSameWeekday(other.date, next));
    const date = exact ? exact.date : next;
    if (date < today) continue;
    // A day found before keeps its title, and gets its time from this sentence if it had none.
    const { title = titleOf(sentence), time = timeIn(sentence), type } = found.get(date) ?? {};
    const isWorks = type === 'MANTENIMIENTO' || WORKS.test(`${subject} ${sentence}`);
    found.set(date, { type: isWorks ? 'MANTENIMIENTO' : 'EVENTO', title, date, time });
  }
  const all = [...found.values()];
  return all.length === 1 && subject ? [{ ...all[0], title: titleOf(subject) }] : all;
}

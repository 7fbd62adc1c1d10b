import type { CalendarCandidate } from '../../../src/api/calendar';
import { dayKey, MONTHS } from '../../domain';

const DATE = new RegExp(
  String.raw`\b(\d{1,2}) de (${MONTHS.join('|')}|setiembre)(?: del? (\d{4}))?\b|\b(\d{1,2})/(\d{1,2})(?:/(\d{4}))?\b`,
  'gi',
);
const TIME = /\b(\d{1,2})(?::(\d{2}))?\s*([ap])\.?\s?m\b|\b([01]?\d|2[0-3]):([0-5]\d)\b/i;
const WORKS = /manten|limpi|fumig|repar|pint|corte|revis|cambio de|instala|lavado/i;

const titleOf = (words: string) => [...words.trim()].slice(0, 100).join('');
const two = (number: number) => String(number).padStart(2, '0');

function timeIn(sentence: string): string | undefined {
  const [, hour, minutes = '00', half, hours24, minutes24] = TIME.exec(sentence) ?? [];
  if (half) return `${two((Number(hour) % 12) + (half.toLowerCase() === 'p' ? 12 : 0))}:${minutes}`;
  return hours24 && `${two(Number(hours24))}:${minutes24}`;
}

/** A day without its year is the next one of that name. */
function dayOf([, day, month, year, day2, month2, year2]: RegExpMatchArray, today: string): string | undefined {
  const number = month ? MONTHS.indexOf(month.toLowerCase().replace('setiembre', 'septiembre')) + 1 : Number(month2);
  const rest = `${two(number)}-${two(Number(day ?? day2))}`;
  const thisYear = today.slice(0, 4);
  const told = year ?? year2 ?? (rest < today.slice(5) ? String(Number(thisYear) + 1) : thisYear);
  try {
    return dayKey(`${told}-${rest}`);
  } catch {
    return undefined; // 31/2, or a fraction
  }
}

/** The days still to come that a notice names. One alone is called like the notice, several by their sentences. */
export function datesIn(text: string, today: string): CalendarCandidate[] {
  const subject = text.split('\n')[0].trim();
  const sentences = text.split(/\n|(?<=[^\s.]{3}[.!?])\s+(?=[¡¿A-ZÁÉÍÓÚÑ])/);
  const found = new Map<string, CalendarCandidate>();
  for (const sentence of sentences) {
    const time = timeIn(sentence);
    for (const match of sentence.matchAll(DATE)) {
      const date = dayOf(match, today);
      if (!date || date < today || found.has(date)) continue;
      const type = WORKS.test(`${subject} ${sentence}`) ? 'MANTENIMIENTO' : 'EVENTO';
      found.set(date, { type, title: titleOf(sentence), date, ...(time && { time }) });
    }
  }
  const all = [...found.values()];
  return all.length === 1 && subject ? [{ ...all[0], title: titleOf(subject) }] : all;
}

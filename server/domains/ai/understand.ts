import { addDays, MONTHS, plain, weekdayOf } from '../../domain';

// What can be read out of a sentence by rule. All take it as people write it, and as telephones hear it.

const WEEKDAYS = [
  ['domingo', 'sunday'],
  ['lunes', 'monday'],
  ['martes', 'tuesday'],
  ['miercoles', 'wednesday'],
  ['jueves', 'thursday'],
  ['viernes', 'friday'],
  ['sabado', 'saturday'],
];
const PART_OF_DAY = 'de la manana|de la tarde|de la noche|del mediodia|a\\.? ?m\\b\\.?|p\\.? ?m\\b\\.?';
const CLOCK = `(\\d{1,2})(?:[:.](\\d\\d))?(?: ?(${PART_OF_DAY}))?`;
const SPAN = new RegExp(
  `\\b(?:de|desde|entre|from|between)(?: las?)? ${CLOCK} (?:a|hasta|y|to|and)(?: las?)? ${CLOCK}(?![\\d/])`,
);
const MOMENT = new RegExp(
  `\\b(?:a las?|at) ${CLOCK}|\\b(\\d{1,2})(?:[:.](\\d\\d))? ?(${PART_OF_DAY})|\\b(\\d{1,2}):(\\d\\d)`,
);
const NOON = /\b(?:al? )?(?:mediodia|medio dia|noon)\b/;

const DATE = new RegExp(`\\b(\\d{1,2})(?: de (${MONTHS.join('|')})|/(\\d{1,2}))\\b`);
const NEAR_DAYS: [RegExp, number][] = [
  [/\b(?:pasado manana|day after tomorrow)\b/, 2],
  [/\b(?:manana|tomorrow)\b/, 1],
  [/\b(?:hoy|esta (?:tarde|noche)|today|tonight)\b/, 0],
];
const WEEKDAY = new RegExp(`\\b(?:(?:este|proximo|el|on) )*(${WEEKDAYS.flat().join('|')})\\b`);
/** "De la mañana" is no day. */
const MORNING = /\b(?:de|por|en) la manana\b/g;

/** The day key that a sentence names. */
export function dayIn(sentence: string, today: string): string | undefined {
  const words = plain(sentence).replace(MORNING, '');
  const near = NEAR_DAYS.find(([pattern]) => pattern.test(words));
  if (near) return addDays(today, near[1]);
  const [, date, monthName, monthNumber] = DATE.exec(words) ?? [];
  if (date) {
    const month = monthName ? MONTHS.indexOf(monthName) + 1 : Number(monthNumber);
    const keyIn = (year: number) => `${year}-${String(month).padStart(2, '0')}-${date.padStart(2, '0')}`;
    const year = Number(today.slice(0, 4));
    const key = keyIn(year) < today ? keyIn(year + 1) : keyIn(year);
    const exists = month >= 1 && month <= 12 && addDays(`${key.slice(0, 7)}-01`, Number(date) - 1) === key;
    return exists ? key : undefined;
  }
  const weekday = WEEKDAYS.findIndex((names) => names.includes(WEEKDAY.exec(words)?.[1] ?? ''));
  return weekday < 0 ? undefined : addDays(today, ((weekday - weekdayOf(today) + 6) % 7) + 1);
}

/** Without a part of the day, one to seven are in the afternoon: that is when people have visitors and play. */
function clockTime(hour = '', minute = '00', part = ''): string | undefined {
  const told = Number(hour);
  const isLate = /tarde|noche|mediodia|^p/.test(part) || (!part && told >= 1 && told <= 7 && hour.length === 1);
  const isMidnight = told === 12 && /noche|^a/.test(part);
  const hours = isMidnight ? 0 : told < 12 && isLate ? told + 12 : told;
  return hours < 24 && Number(minute) < 60 ? `${String(hours).padStart(2, '0')}:${minute}` : undefined;
}

/** The time of day that a sentence names, and where it says until when, that too. */
export function timesIn(sentence: string): { from?: string; to?: string } {
  const words = plain(sentence);
  const span = SPAN.exec(words);
  if (span) {
    const [, hour, minute, part, toHour, toMinute, toPart] = span;
    const to = clockTime(toHour, toMinute, toPart);
    const alike = clockTime(hour, minute, part ?? toPart);
    // "De 11 a 1 de la tarde" begins in the morning.
    return { from: alike && to && alike >= to ? clockTime(hour, minute, 'a. m.') : alike, to };
  }
  const [, ...found] = MOMENT.exec(words) ?? [];
  const [hour, minute, part] = [0, 3, 6].map((at) => found.slice(at, at + 3)).find(([hour]) => hour) ?? [];
  return { from: hour ? clockTime(hour, minute, part) : NOON.test(words) ? '12:00' : undefined };
}

/** Around a visitor's name, when somebody announces them. */
const AROUND_NAMES = new Set(
  (
    'hola quiero quisiera necesito puedes por favor registra registrar registrame anuncia anunciar anunciame una un la el ' +
    'las los mi mis visita visitas visitante de del para viene vienen llega llegan vendra va a venir visitarme se llama ' +
    'llaman es son nombre y que con i want to register announce visit visitor my is are coming the name please from for'
  ).split(' '),
);

/** The people that a sentence announces: what is left of it without day, time and the words around. */
export function namesIn(sentence: string): string[] {
  let rest = sentence.normalize('NFC');
  for (const pattern of [SPAN, MOMENT, NOON, MORNING, ...NEAR_DAYS.map(([each]) => each), DATE, WEEKDAY]) {
    const found = new RegExp(pattern.source).exec(plain(rest));
    if (found) rest = `${rest.slice(0, found.index)},${rest.slice(found.index + found[0].length)}`;
  }
  return rest
    .split(/[,;:.¿?¡!\n]+|\s(?:y|e|and)\s/i)
    .map((part) => {
      const words = part.split(/\s+/).filter(Boolean);
      while (words.length && AROUND_NAMES.has(plain(words[0]))) words.shift();
      while (words.length && AROUND_NAMES.has(plain(words.at(-1)!))) words.pop();
      return words.join(' ');
    })
    .filter((name) => /^\p{L}[\p{L}\s'’-]{1,79}$/u.test(name));
}

const SMALL = /^(?:de|del|la|el|los|las|y|para)$/;

/** Those of a list whose names fit a sentence best; all that fit equally well. */
export function namedIn<T extends { name: string }>(sentence: string, all: readonly T[]): T[] {
  const said = new Set(plain(sentence).match(/[\p{L}\d]+/gu));
  const fit = ({ name }: T) =>
    plain(name)
      .split(/\s+/)
      .filter((word) => !SMALL.test(word) && said.has(word)).length;
  const best = Math.max(0, ...all.map(fit));
  return best ? all.filter((each) => fit(each) === best) : [];
}

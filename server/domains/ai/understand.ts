import { addDays, addMonths, MONTHS, plain, weekdayOf } from '../../domain';

// Finds times, days and names in a sentence by fixed rules, as people type them and as phones transcribe them.

// Times

const HOURS = 'una dos tres cuatro cinco seis siete ocho nueve diez once doce'.split(' ');
const ENGLISH_HOURS = 'one two three four five six seven eight nine ten eleven twelve'.split(' ');
const numberOf = (word: string) => HOURS.indexOf(word) + 1 || ENGLISH_HOURS.indexOf(word) + 1 || Number(word);
const SPOKEN_HOUR = new RegExp(
  `\\b(las?|at|past|(?:de|desde|a|hasta|entre|y|from|to|and)(?! (?:una|one)\\b)) (${[...HOURS, ...ENGLISH_HOURS].join('|')})\\b`,
  'gi',
);

/** Writes times in digits: "a las seis y media" → "a las 6:30", "18h30" → "18:30", "a las 1830" → "a las 18:30". */
const inDigits = (sentence: string) =>
  sentence
    .normalize('NFC')
    .replace(SPOKEN_HOUR, (_, before, hour) => `${before} ${numberOf(hour.toLowerCase())}`)
    .replace(/\b(a las?|at) (\d{1,2})(\d\d)\b/gi, '$1 $2:$3')
    .replace(/\b(\d{1,2}) y (media|cuarto)\b/gi, (_, hour, more) => `${hour}:${/media/i.test(more) ? 30 : 15}`)
    .replace(/\b(\d{1,2}) menos cuarto\b/gi, (_, hour) => `${((Number(hour) + 10) % 12) + 1}:45`)
    .replace(/\b(half|quarter) past (\d{1,2})\b/gi, (_, more, hour) => `${hour}:${/half/i.test(more) ? 30 : 15}`)
    .replace(/\b(\d{1,2}) ?h(?:(\d\d)|rs?|s)?\b/gi, (_, hour, minute = '00') => `${hour}:${minute}`)
    .replace(/(\d) ?(?:en punto|o['’]clock)/gi, '$1');

const PART_OF_DAY =
  '(?:de|en|por) la (?:manana|tarde|noche|madrugada)|del mediodia|in the (?:morning|afternoon|evening)|at night|a\\.? ?m\\b\\.?|p\\.? ?m\\b\\.?';
const CLOCK = `(\\d{1,2})(?:[:.](\\d\\d))?(?: ?(${PART_OF_DAY}))?`;
const SPAN = new RegExp(
  `\\b(?:de|desde|entre|from|between)(?: las?)? ${CLOCK} (?:a|hasta|y|to|and|until)(?: las?)? ${CLOCK}(?![\\d/]| (?:personas|invitados|people|guests))`,
);
const MOMENT = new RegExp(
  `\\b(?:a las?|at) ${CLOCK}|\\b(\\d{1,2})(?:[:.](\\d\\d))? ?(${PART_OF_DAY})|\\b(\\d{1,2}):(\\d\\d)`,
);
const NOON = /\b(?:al? )?(?:mediodia|medio dia|noon)\b/;
const DURATION = /\b(?:por|durante|for) (?:(media|half an)|(\w+)) (?:horas?|hours?)( y media)?\b/;

type PartOfDay = 'morning' | 'afternoon' | 'evening';
const PARTS: [RegExp, PartOfDay][] = [
  [/\b(?:de|en|por) la (?:manana|madrugada)\b|\bin the morning\b/, 'morning'],
  [/\b(?:(?:de|en|por) la|esta) tarde\b|\bafternoon\b/, 'afternoon'],
  [/\b(?:(?:de|en|por) la|esta) noche\b|\b(?:tonight|evening|at night)\b/, 'evening'],
];
export const partOf = (time: string): PartOfDay => (time < '12' ? 'morning' : time < '18' ? 'afternoon' : 'evening');

/**
 * Turns an hour into a time of day. Without "de la mañana" and the like, one to seven are in the afternoon, when people
 * have visitors and play. A time that has passed today (`passed`) means the one twelve hours later.
 */
function clockTime(hour = '', minute = '00', part = '', passed = ''): string | undefined {
  const told = Number(hour);
  const isLate =
    /tarde|noche|mediodia|^p|afternoon|evening|night/.test(part) ||
    (!part && told >= 1 && told <= 7 && hour.length === 1);
  // "Las 12 de la noche" is the end of the day.
  const midnight = told === 12 && (/noche|night/.test(part) ? 24 : /madrugada|^a/.test(part) && 0);
  const hours = midnight !== false ? midnight : told < 12 && isLate ? told + 12 : told;
  const at = (hours: number) => `${String(hours).padStart(2, '0')}:${minute}`;
  if (told > 24 || Number(minute) > (told === 24 ? 0 : 59)) return undefined;
  return !part && hours && hours < 12 && at(hours) <= passed && at(hours + 12) > passed ? at(hours + 12) : at(hours);
}

/** The answer to "¿A qué hora?": "6", "siete y media". */
const HOUR_ALONE = new RegExp(
  `^\\W*((?:\\d{1,2}|${[...HOURS, ...ENGLISH_HOURS].join('|')})(?: y (?:media|cuarto))?)\\W*$`,
);

export interface Times {
  from?: string;
  to?: string;
  /** The part of the day, also when no hour is named: "mañana en la noche". */
  part?: PartOfDay;
  /** How long it is to last. */
  minutes?: number;
  /** It names an hour that doesn't exist, such as 25. The time is then missing. */
  isImpossible?: boolean;
}

interface Context {
  /** The part of the day that the person named before. */
  part?: PartOfDay;
  /** The current time, if the day is today. */
  passed?: string;
  /** The assistant has just asked for the hour, so that a mere number is one. */
  isAsked?: boolean;
}

/** The time of day that a sentence names, and the end if it names one. */
export function timesIn(sentence: string, { part: before, passed, isAsked }: Context = {}): Times {
  const alone = isAsked && HOUR_ALONE.exec(plain(sentence))?.[1];
  const words = plain(inDigits(alone ? `a las ${alone}` : sentence));
  const part = PARTS.find(([pattern]) => pattern.test(words))?.[1] ?? before;
  const [lasts, half, hours, more] = DURATION.exec(words) ?? [];
  const minutes = lasts && (half ? 30 : 60 * (/^an?$|^un$/.test(hours) ? 1 : numberOf(hours)) + (more ? 30 : 0));
  const rest = { part, minutes: minutes || undefined };
  const span = SPAN.exec(words);
  if (span) {
    const [, hour, minute, own, toHour, toMinute, toOwn = part] = span;
    const to = clockTime(toHour, toMinute, toOwn);
    const alike = clockTime(hour, minute, own ?? toOwn);
    if (!alike || !to) return { ...rest, isImpossible: true };
    // "De 11 a 1 de la tarde" begins in the morning.
    return { ...rest, from: alike >= to ? clockTime(hour, minute, 'a. m.') : alike, to };
  }
  const [, ...found] = MOMENT.exec(words) ?? [];
  const [hour, minute, own = part] = [0, 3, 6].map((at) => found.slice(at, at + 3)).find(([hour]) => hour) ?? [];
  if (!hour) return { ...rest, from: NOON.test(words) ? '12:00' : undefined };
  const from = clockTime(hour, minute, own, passed);
  return from ? { ...rest, from } : { ...rest, isImpossible: true };
}

// Days

const WEEKDAYS = [
  ['domingo', 'sunday'],
  ['lunes', 'monday'],
  ['martes', 'tuesday'],
  ['miercoles', 'wednesday'],
  ['jueves', 'thursday'],
  ['viernes', 'friday'],
  ['sabado', 'saturday'],
];
const ENGLISH_MONTHS = 'january february march april may june july august september october november december'.split(
  ' ',
);
const MONTH = [...MONTHS, ...ENGLISH_MONTHS].join('|');
const NUMBER = '(\\d{1,2})(?:st|nd|rd|th)?';
const YEAR = '(?:(?: del?|,)? (20\\d\\d))?';
/** "5 de marzo", "March 5", "5/3", "el 5": each gives the date, the month and the year as far as it names them. */
const DATES: [RegExp, date: number, month?: number, year?: number][] = [
  [new RegExp(`\\b${NUMBER}(?: de| of)? (${MONTH})\\b${YEAR}`), 1, 2, 3],
  [new RegExp(`\\b(${MONTH}) ${NUMBER}\\b${YEAR}`), 2, 1, 3],
  [/\b(\d{1,2})\/(\d{1,2})(?:\/(20\d\d))?\b/, 1, 2, 3],
  [new RegExp(`\\b(?:el|dia|the) ${NUMBER}\\b(?![:.]\\d)`), 1],
];
const NEAR_DAYS: [RegExp, number][] = [
  [/\b(?:pasado manana|day after tomorrow)\b/, 2],
  [/\b(?:manana|tomorrow)\b/, 1],
  [/\b(?:hoy|esta (?:tarde|noche)|today|tonight)\b/, 0],
  [/\b(?:ayer|anoche|yesterday)\b/, -1],
];
const WEEKDAY = new RegExp(`\\b(?:(?:este|proximo|el|on|next) )*(${WEEKDAYS.flat().join('|')})\\b`);
/** "De la mañana" means the morning, not tomorrow. */
const MORNING = /\b(?:de|por|en) la manana\b/g;

const exists = (key: string) => addDays(`${key.slice(0, 7)}-01`, Number(key.slice(8)) - 1) === key;

/** The day key that a sentence names; null for a day that doesn't exist, like 31 February. */
export function dayIn(sentence: string, today: string): string | null | undefined {
  const words = plain(inDigits(sentence)).replace(MORNING, '');
  const near = NEAR_DAYS.find(([pattern]) => pattern.test(words));
  if (near) return addDays(today, near[1]);
  for (const [pattern, date, month = -1, year = -1] of DATES) {
    const found = pattern.exec(words);
    if (!found) continue;
    const day = found[date].padStart(2, '0');
    if (month < 0) {
      // Not every month has a 31st, but one of any two.
      const months = [0, 1, 2].map((ahead) => addMonths(`${today.slice(0, 7)}-01`, ahead).slice(0, 7));
      return months.map((each) => `${each}-${day}`).find((key) => day > '00' && exists(key) && key >= today) ?? null;
    }
    const name = found[month];
    const number = MONTHS.indexOf(name) + 1 || ENGLISH_MONTHS.indexOf(name) + 1 || Number(name);
    const keyIn = (year: number) => `${year}-${String(number).padStart(2, '0')}-${day}`;
    const thisYear = Number(today.slice(0, 4));
    const key = found[year] ? keyIn(Number(found[year])) : keyIn(keyIn(thisYear) < today ? thisYear + 1 : thisYear);
    return number >= 1 && number <= 12 && exists(key) ? key : null;
  }
  const weekday = WEEKDAYS.findIndex((names) => names.includes(WEEKDAY.exec(words)?.[1] ?? ''));
  return weekday < 0 ? undefined : addDays(today, ((weekday - weekdayOf(today) + 6) % 7) + 1);
}

// Names

/** Words around the names when somebody announces visitors or cancels something. */
const AROUND_NAMES = new Set(
  (
    'hola buenas buenos dias tardes noches quiero quisiera necesito puedes podrias por favor gracias registra registrar registrame ' +
    'anuncia anunciar anunciame cancela cancelar cancelame anula anular una un la el lo las los mi mis su tambien ' +
    'visita visitas visitante hacer reserva reservas reservar reservame reservacion area areas espacio ese esa todo todas hice tengo de del para viene vienen llega llegan vendra vendran va van a venir ' +
    'anota anotar anotame apunta apuntame avisa avisale dile al guardia garita favor visitarme espero esperamos se llama llaman es son nombre y que con en hora horas dia no ella ellos ellas ' +
    "hi hello i i'd i’d would could we want need to register announce cancel visit visits visitor visiting make like reservation reservations booking bookings book reserve area areas space one all my our is are am " +
    'coming will come expecting me he she they the an name his her please thanks from for of on at in and also'
  ).split(' '),
);

const UNIT =
  /\b(?:(?:para|del?|en|for|to|of) )?(?:(?:la|el|the) )?(?:(?:unidad|apartamento|apto|unit) )?(?:[a-z]-?)?\d{1,4}-?[a-z]?\b/;

const PAPERS = /\b(?:(?:con|with) )?(?:cedula|pasaporte|passport|placa|plate)\b[ :]*(?:\p{L}{0,3}-?\d[\p{L}\d-]*)?/u;

/** People who introduce themselves don't name a visitor. */
const SELF = /\b(?:soy|me llamo|i am|i['’]m) \p{L}+/u;

/** The people that a sentence announces: what is left without its day, its time and the words around names. */
export function namesIn(sentence: string): string[] {
  let rest = inDigits(sentence);
  const patterns = [
    PAPERS,
    SELF,
    DURATION,
    SPAN,
    MOMENT,
    NOON,
    ...PARTS,
    MORNING,
    ...NEAR_DAYS,
    ...DATES,
    WEEKDAY,
    UNIT,
  ].map((each) => (Array.isArray(each) ? each[0] : each));
  for (const { source } of patterns) {
    const found = new RegExp(source, 'u').exec(plain(rest));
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

/** Whether two words are the same. From five letters on, one letter may be missing, added, wrong or swapped. */
function isAlike(one: string, other: string): boolean {
  if (one === other) return true;
  if (Math.min(one.length, other.length) < 5) return false;
  const start = [...one].findIndex((letter, at) => letter !== other[at]);
  const [a, b] = [one, other].map((word) => (start < 0 ? word.slice(one.length) : word.slice(start)));
  const isSwapped = a[0] === b[1] && a[1] === b[0] && a.slice(2) === b.slice(2);
  return isSwapped || a.slice(1) === b.slice(1) || a.slice(1) === b || a === b.slice(1);
}

const ORDINALS = ['primer[oa]?|first', 'segund[oa]|second', 'tercer[oa]?|third', 'cuart[oa]|fourth', 'quint[oa]|fifth'];

/** The item that "la segunda" or "2" picks from a list that the person was just shown. */
export function nthIn<T>(sentence: string, all: readonly T[]): T | undefined {
  const [, told = ''] = /^\W*(?:(?:la|el|the|numero|number) )*(\w+)(?: one)?\W*$/.exec(plain(sentence)) ?? [];
  if (/^(?:ultim[oa]|last)$/.test(told)) return all.at(-1);
  const at = ORDINALS.findIndex((each) => new RegExp(`^(?:${each})$`).test(told));
  return all[at < 0 ? Number(told) - 1 : at];
}

/** English and everyday words, with those that spaces and documents use: "mascotas" for a dog. */
const BUILDINGS_WORDS = new Map(
  (
    'court cancha,tennis tenis,party fiestas,hall salon,room sala salon,meeting reuniones,pool piscina,gym gimnasio,' +
    'terrace terraza,barbecue bbq,grill bbq,roof azotea,pet mascotas,dog mascotas,cat mascotas,perro mascotas,gato mascotas,' +
    'trash basura,garbage basura,recycling reciclaje,noise ruido,music musica,water agua,moving mudanza,move mudanza,' +
    'parking estacionamiento,guest visita,fire incendio,earthquake sismo,elevator ascensor,renovation obras,remodeling remodelaciones'
  )
    .split(',')
    .map((pair) => pair.split(/ (.*)/) as [string, string]),
);
/** A sentence without accents, in the words that the building uses. */
export const inBuildingsWords = (sentence: string) =>
  plain(sentence).replace(
    /[a-z]+/g,
    (word) => BUILDINGS_WORDS.get(word) ?? BUILDINGS_WORDS.get(word.replace(/s$/, '')) ?? word,
  );

/** Words that are part of many names and identify none. */
const PARTICLES = /^(?:de|del|la|el|los|las|y|para)$/;

/** The items of a list whose names a sentence mentions; several if they fit equally well. */
export function namedIn<T extends { name: string }>(sentence: string, all: readonly T[]): T[] {
  const said = inBuildingsWords(sentence).match(/[\p{L}\d]+/gu) ?? [];
  const fit = ({ name }: T) =>
    plain(name)
      .split(/\s+/)
      .filter((word) => !PARTICLES.test(word) && said.some((each) => isAlike(each, word))).length;
  const best = Math.max(0, ...all.map(fit));
  return best ? all.filter((each) => fit(each) === best) : [];
}

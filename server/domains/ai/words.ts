import type { Space, Weekday } from '@/api/spaces';
import { MONTHS, plain, weekdayOf, type Clock } from '../../domain';

/** The assistant answers in the language it is written to. What the building has written stays in Spanish. */
export type Language = 'es' | 'en';

const SPANISH =
  /[¿¡]|\b(?:el|la|las|los|un|una|de|del|al|que|como|cual|donde|mi|mis|se|para|por|en|con|hay|esta|quiero|tengo|puedo|reserva|cancela|viene|hola|gracias|manana|hoy|si)\b/g;
const ENGLISH =
  /\b(?:the|an|i|my|you|is|are|do|does|can|what|when|where|who|how|want|need|have|to|of|for|from|at|on|in|and|please|hello|hi|hey|thanks|thank|yes|today|tomorrow|tonight|book|cancel|visit|packages?|coming|help|court|room|pool|gym|pets?|hours|visitors?)\b/g;

/** The language of a sentence; `before` if that can't be told, as for a name. */
export function languageOf(sentence: string, before: Language = 'es'): Language {
  const [spanish, english] = [SPANISH, ENGLISH].map((words) => plain(sentence).match(words)?.length ?? 0);
  return spanish === english ? before : spanish > english ? 'es' : 'en';
}

/** Returns one of two translations. */
export type Say = (spanish: string, english: string) => string;
export const sayIn =
  (language: Language): Say =>
  (spanish, english) =>
    language === 'en' ? english : spanish;

/** Ends a sentence with a full stop, unless it has one, as after "p. m.". */
export const ended = (sentence: string) => sentence.replace(/\.?$/, '.');

const WEEK: readonly [Weekday, string][] = [
  ['monday', 'lunes'],
  ['tuesday', 'martes'],
  ['wednesday', 'miércoles'],
  ['thursday', 'jueves'],
  ['friday', 'viernes'],
  ['saturday', 'sábado'],
  ['sunday', 'domingo'],
];

/** The assistant's phrases in one language: `say('Con gusto.', 'You’re welcome.')`, lists, days and times. */
export function wordsOf(language: Language, clock: Clock) {
  const say = sayIn(language);

  /** "a, b y c" */
  const joined = (all: readonly string[], last = say('y', 'and')) =>
    all.length > 1 ? `${all.slice(0, -1).join(', ')} ${last} ${all.at(-1)}` : (all[0] ?? '');

  /** "18:30" is "6:30 p. m.", which stays on one line. */
  const hour = (time: string) => {
    const [hours, minutes] = time.split(':');
    const half = Number(hours) < 12 ? say('a.\u00a0m.', 'AM') : say('p.\u00a0m.', 'PM');
    return `${Number(hours) % 12 || 12}:${minutes}\u00a0${half}`;
  };
  const span = (from: string, to: string) => say(`de ${hour(from)} a ${hour(to)}`, `from ${hour(from)} to ${hour(to)}`);
  /** "a las 6:30 p. m.", "a la 1:00 p. m." */
  const atHour = (time: string) => say(`a la${/^(?:01|13)/.test(time) ? '' : 's'} ${hour(time)}`, `at ${hour(time)}`);

  const weekday = (name: Weekday, inSpanish: string) => say(inSpanish, name[0].toUpperCase() + name.slice(1));
  /** "mañana, martes 2 de marzo", "el viernes 5 de marzo" */
  const day = (key: string) => {
    const [, month, date] = key.split('-').map(Number);
    const monthName = new Date(`${key}T12:00:00Z`).toLocaleString('en-US', { month: 'long', timeZone: 'UTC' });
    const name = `${weekday(...WEEK[(weekdayOf(key) + 6) % 7])}${say(` ${date} de ${MONTHS[month - 1]}`, `, ${monthName} ${date}`)}`;
    const near = [say('hoy', 'today'), say('mañana', 'tomorrow')].find((_, ahead) => clock.day(ahead) === key);
    return near ? `${near}, ${name}` : `${say('el', 'on')} ${name}`;
  };

  return {
    say,
    // These two go before another question, hence the space at the end.
    noSuchDay: say('Ese día no existe. ', 'That day doesn’t exist. '),
    noSuchHour: say('Esa hora no existe. ', 'That time doesn’t exist. '),
    joined,
    atHour,
    day,
    /** "mañana, sábado 2 de enero, a las 6:00 p. m." */
    moment: (instant: string) => `${day(clock.dayOf(instant))}, ${atHour(clock.timeOf(instant))}`,
    /** "de 6:00 p. m. a 7:00 p. m." */
    between: (from: string, to: string) => span(clock.timeOf(from), clock.timeOf(to)),
    listed: (title: string, lines: readonly string[]) => `${title}\n${lines.map((line) => `• ${line}`).join('\n')}`,
    /** A space's opening hours, equal days together: "lunes a jueves de 10:00 a. m. a 11:00 p. m.; viernes cerrado". */
    hoursOf({ schedule }: Pick<Space, 'schedule'>): string {
      const runs: { days: string[]; hours: string }[] = [];
      for (const [name, inSpanish] of WEEK) {
        const { isOpen, openTime, closeTime } = schedule?.[name] ?? {
          isOpen: true,
          openTime: '08:00',
          closeTime: '22:00',
        };
        const hours = isOpen ? span(openTime, closeTime) : say('cerrado', 'closed');
        if (runs.at(-1)?.hours !== hours) runs.push({ days: [], hours });
        runs.at(-1)!.days.push(weekday(name, inSpanish));
      }
      if (runs.length === 1) return `${say('todos los días', 'every day')} ${runs[0].hours}`;
      return runs
        .map(({ days, hours }) => {
          const named = days.length > 2 ? `${days[0]} ${say('a', 'to')} ${days.at(-1)}` : joined(days);
          return `${named} ${hours}`;
        })
        .join('; ');
    },
  };
}

export type Words = ReturnType<typeof wordsOf>;

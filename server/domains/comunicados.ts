/*
 * Helps the administration write printable notices in Spanish. Rough notes go to the assistant
 * together with a callback that builds a notice by patterns alone: it drops the greeting, tidies
 * the sentences, picks out day, hours and place, and sets closing thanks apart. Each value on the
 * cards is a passage from the notes, so a fact that isn't found gets no card. The finished sheet
 * comes back as a picture, for which only the address is returned.
 */
import { ADMINISTRATION, anyText, capital, domain, fail, MONTHS, only } from '../domain';
import { askAssistant } from './aiConfig';

/** The subject of a notice, by the words in it; the first that fits. */
const SUBJECTS: readonly [RegExp, string][] = [
  [/sin agua|no habr[aá] agua|corte de agua|suspen\w+ (d?el )?agua/i, 'Suspensión de agua'],
  [/sin luz|no habr[aá] luz|corte de (luz|electricidad|energ[ií]a)/i, 'Corte de electricidad'],
  [/asamblea/i, 'Asamblea de propietarios'],
  [/fumiga/i, 'Fumigación'],
  [/ascensor/i, 'Ascensores'],
  [/piscina/i, 'Piscina'],
  [/estacionamiento|port[oó]n/i, 'Estacionamiento'],
  [/limpieza/i, 'Limpieza'],
  [/fiesta|celebra/i, 'Celebración'],
];

/**
 * The month with its second Spanish spelling, which `MONTHS` doesn't have.
 */
const MONTH = [...MONTHS, 'setiembre'].join('|');
const WEEKDAYS = 'lunes|martes|mi[eé]rcoles|jueves|viernes|s[aá]bado|domingo';
/**
 * Tried in this order, and the first pattern that fits wins, wherever it stands: "mañana, viernes
 * 13 de marzo" gives "viernes 13 de marzo".
 */
const DAYS = [
  new RegExp(`\\b(?:${WEEKDAYS})(?:,? \\d{1,2})?(?: de (?:${MONTH}))?\\b`, 'i'),
  new RegExp(`\\b\\d{1,2} de (?:${MONTH})\\b`, 'i'),
  /\b\d{1,2}\/\d{1,2}(?:\/\d{4})?\b/,
  /\b(?:hoy|mañana)\b/i,
];
const HOUR = String.raw`\d{1,2}(?:[:.]\d{2})?(?: ?[ap]\. ?m\.| ?[ap]m\b)?`;
/**
 * Groups 1 and 2 hold a range, as in "de 8:00 a 12:00"; group 3 holds a single hour, as in "a las
 * 3 pm".
 */
const HOURS = new RegExp(
  String.raw`\b(?:de|desde las|entre las) (${HOUR}) (?:a|hasta las|y las) (${HOUR})|\ba las? (${HOUR})`,
  'i',
);
const PLACE =
  /\b(?:torres? [A-Z0-9]\b(?: y [A-Z0-9]\b)?|piscina|gimnasio|sal[oó]n de fiestas|estacionamiento|lobby|azotea)/i;

const GREETING =
  /^(?:hola|buen[oa]s?(?: d[ií]as| tardes| noches)?|estimad[oa]s|querid[oa]s)(?: a todos)?(?: (?:vecin|residente|propietari)\w*)*[,.!:]*\s*/i;
const THANKS = /gracias|disculp|comprensi[oó]n/i;

/** Words and signs with which a shortened subject must not end. */
const LOOSE_END = /(?: (?:el|la|los|las|un|una|de|del|al?|con|en|por|para|y|que|se))*[^\p{L}\p{N}]*$/iu;

/**
 * Adds a full stop only where no closing mark stands yet.
 */
const asSentence = (text: string) => capital(text.trim()).replace(/([^.!?…])$/, '$1.');

/** Turns rough notes into a notice, without adding any facts. */
function wordNotice(rawText: string) {
  // The order matters: the greeting can only be cut at the very start, before the split. A
  // sentence ends at a mark or line break followed by a capital. The three characters without a
  // dot before the mark keep "8 a. m. En" in one piece, and a line that goes on in lower case is
  // joined to the one before.
  const sentences = rawText
    .trim()
    .replace(/\s+/g, (gap) => (gap.includes('\n') ? '\n' : ' '))
    .replace(GREETING, '')
    .split(/(?:(?<=[^.]{3}[.!?])\s|\n)(?=[A-ZÁÉÍÓÚÑ¡¿])/)
    .map((sentence) => sentence.replaceAll('\n', ' '))
    .filter(Boolean)
    .map(asSentence);
  // Taken out of the list so that the thanks aren't printed twice. A single sentence always stays
  // in the text, even if it is one of thanks.
  const closing = sentences.length > 1 && THANKS.test(sentences.at(-1)!) ? sentences.pop()! : '';
  const intro = sentences.join(' ');
  const hours = HOURS.exec(intro);
  const facts = [
    { label: 'FECHA', value: DAYS.map((words) => words.exec(intro)?.[0]).find(Boolean) },
    { label: 'HORARIO', value: hours?.[3] ?? (hours && `${hours[1]} a ${hours[2]}`) },
    { label: 'LUGAR', value: PLACE.exec(intro)?.[0] },
  ];
  // Without a known subject the first five words serve: "Se pintará la fachada de" loses its loose
  // "de".
  return {
    subtitle:
      SUBJECTS.find(([words]) => words.test(intro))?.[1] ??
      intro.split(' ').slice(0, 5).join(' ').replace(LOOSE_END, ''),
    intro,
    cards: facts.flatMap(({ label, value }) => (value ? [{ label, value: capital(value) }] : [])),
    note: closing,
  };
}

/** Printable notices: their text from rough notes, and the upload of the finished sheet's picture. */
export const comunicados = domain(({ store }) => ({
  'POST /comunicados/generate': only(ADMINISTRATION, ({ user, body }) => {
    const rawText = anyText(body.rawText, 'texto');
    if (rawText.length < 8) fail(400, 'Escribe un poco más para armar el comunicado.', 'INVALID');
    return askAssistant(store, user, 'comunicado', rawText, () => ({ comunicado: wordNotice(rawText) }));
  }),
  'POST /comunicados/upload-image': only(ADMINISTRATION, ({ file }) => {
    const image = file('image', 'image');
    if (!image) fail(400, 'Falta la imagen.', 'INVALID');
    return { imageUrl: image.url };
  }),
}));

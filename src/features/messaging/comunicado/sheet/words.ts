export interface SheetCard {
  label: string;
  value: string;
}

/** In capitals and without accents. */
const plain = (text = '') =>
  text
    .toUpperCase()
    .normalize('NFD')
    .replace(/[\u0300-\u036f]/g, '');

/** The initials of the first two words. */
export const initials = (text = '') =>
  text
    .trim()
    .split(/\s+/)
    .slice(0, 2)
    .map((word) => [...word][0] ?? '')
    .join('')
    .toUpperCase() || '—';

/** The first three cards that have both label and value: there is no room for more. */
export const shownCards = (cards: readonly Partial<SheetCard>[] = []) =>
  cards.filter((card): card is SheetCard => !!card.label && !!card.value).slice(0, 3);

/** The index of the first card that warns of something missing or dangerous; -1 without one. */
export const hotCardIndex = (cards: readonly SheetCard[]) =>
  cards.findIndex(({ label }) => /^(SIN|NO HAY)\b|CORTE|SUSPENS|EVACU|PELIGRO|PROHIB/.test(plain(label)));

const isCapital = (word: string) => {
  const letters = word.replace(/[^A-Za-zÁÉÍÓÚÑÜáéíóúñü]/g, '');
  return letters.length > 1 && letters === letters.toUpperCase();
};

interface Run {
  text: string;
  strong: boolean;
}

/** Cuts a text into runs: two or more words in capitals, one after the other on one line, are strong. */
export function capsRuns(text = ''): Run[] {
  const pieces = text.split(/(\s+)/); // words at even indexes, the blanks between them at odd ones
  const runs: Run[] = [];
  const add = (from: number, to: number, strong: boolean) => {
    const piece = pieces.slice(from, to).join('');
    const last = runs.at(-1);
    if (last?.strong === strong) last.text += piece;
    else if (piece) runs.push({ text: piece, strong });
  };
  for (let at = 0; at < pieces.length;) {
    let end = at;
    if (isCapital(pieces[at])) {
      while (end + 2 < pieces.length && isCapital(pieces[end + 2]) && !pieces[end + 1].includes('\n')) end += 2;
    }
    add(at, end + 1, end > at);
    add(end + 1, end + 2, false);
    at = end + 2;
  }
  return runs;
}

export type CardSymbol =
  'valve' | 'noWater' | 'tap' | 'calendar' | 'clock' | 'pin' | 'water' | 'buildings' | 'info' | 'check';

/** The symbol for a card, by its label: the first match counts. */
const SYMBOLS: readonly [RegExp, CardSymbol][] = [
  [/VALVULA|LLAVE DE PASO/, 'valve'],
  [/^(SIN|NO HAY)( |$)|CORTE|SUSPENS/, 'noWater'],
  [/RESTITU|REANUD|REGRESO|VUELVE/, 'tap'],
  [/^(FECHA|DIA)/, 'calendar'],
  [/^HORA/, 'clock'],
  [/^(LUGAR|UBICA)/, 'pin'],
  [/^(AREA|AGUA|PISCINA)/, 'water'],
  [/^(ALCANCE|TORRE|EDIFICIO)/, 'buildings'],
  [/^(MOTIVO|INFO)/, 'info'],
];

export function symbolOf(label: string): CardSymbol {
  const letters = plain(label).replace(/[^A-Z ]/g, '');
  return SYMBOLS.find(([words]) => words.test(letters))?.[1] ?? 'check';
}

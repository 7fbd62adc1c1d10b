import { plain, type Clock, type Store } from '../../domain';
import { isShort } from './reading';
import { knownDocuments, type StoredDocument } from './records';

interface Passage {
  documentName: string;
  /** The document's own words. */
  text: string;
}

/** Words that say nothing about a question's subject. */
const EMPTY = new Set(
  (
    'a administracion al algo algun alguna botar boto como con cual cuales cuando cuanto cuantos de debo dejar dejo del desde dia dias dice dicen ' +
    'donde edificio el en entre es esta este esto estan existe favor gracias hace hacer hago hasta hay hola hora horario ' +
    'horarios horas la las le llevar llevo lo los me mi mis necesito no nos o para permite permiten permitido pero poner ' +
    'pongo por porque pueden puede puedo que quien quiero quisiera regla reglas saber se ser si sin sobre son su sus tener ' +
    'tengo tiene tirar tiro todo un una uno unos usar y ya ' +
    'about administration allowed an and any are can do does for have how i in is it me my of on out please put rules should take the there throw time to use what when where which who'
  ).split(' '),
);

/** Words are compared by their first letters: "mudanza" and "mudanzas" are the same. */
const ROOT = 5;
const rootsOf = (words: string) =>
  new Set(
    (plain(words).match(/[a-zñ0-9]+/g) ?? []).filter((word) => !EMPTY.has(word)).map((word) => word.slice(0, ROOT)),
  );

/** The longest quotation in an answer: longer paragraphs are split into sentences. */
const LONGEST = 600;
const SENTENCES = /.{1,599}[.!?](?= |$)|.{1,600}(?= |$)|.{600}/g;
const partsOf = (block: string) => (block.length <= LONGEST ? [block] : block.match(SENTENCES)!);

/** Splits a document into its paragraphs, each with its heading. */
function passagesOf(text: string): string[] {
  const passages: string[] = [];
  let heading = '';
  for (const block of text.split(/\n\s*\n/).map((each) => each.trim().replace(/\s+/g, ' '))) {
    if (!block) continue;
    if (isShort(block)) heading = block.replace(/^#+\s*/, '');
    else for (const part of partsOf(block)) passages.push([heading, part.trim()].filter(Boolean).join('\n'));
  }
  return passages;
}

/** The words of each document's passages. Its text never changes, so they are worked out once. */
const known = new WeakMap<StoredDocument, { text: string; roots: Set<string> }[]>();
function indexOf(document: StoredDocument) {
  const index = known.get(document) ?? passagesOf(document.text).map((text) => ({ text, roots: rootsOf(text) }));
  known.set(document, index);
  return index;
}

/** The share of a question's words that a passage must have to answer it. */
const ENOUGH = 0.6;

/** The passages that answer a question, the best first. Rather none than one about something similar. */
export function searchDocuments(store: Store, clock: Clock, propertyId: string, question: string): Passage[] {
  const asked = [...rootsOf(question)];
  if (!asked.length) return [];
  const found = knownDocuments(store, clock, propertyId)
    .flatMap((document) => {
      const named = rootsOf(document.name);
      return indexOf(document).flatMap(({ text, roots }) => {
        const share = asked.filter((root) => named.has(root) || roots.has(root)).length / asked.length;
        return share >= ENOUGH ? { documentName: document.name, text, share } : [];
      });
    })
    .sort((one, other) => other.share - one.share);
  // Of several passages with a question's only word, the one with the word in its heading answers it, or none does.
  if (asked.length > 1 || found.length < 2) return found;
  return found.filter(({ text }) => text.includes('\n') && rootsOf(text.split('\n')[0]).has(asked[0]));
}

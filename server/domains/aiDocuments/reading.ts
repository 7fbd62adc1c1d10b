import { unzipSync } from 'fflate';

const NO_TEXT = 'No encontramos texto en el archivo. Si es un escaneo, súbelo como documento de texto.';
const DAMAGED = 'El archivo está dañado o protegido: no se puede leer.';
const TOO_LONG = 'El documento es demasiado largo. Divídelo en partes y súbelas una por una.';

/** No Word file of 10 MB has more text than this: one that unpacks to more is an attack. */
const LARGEST = 50 * 1024 * 1024;
/** Some 700 pages. More would slow down every question, which is searched for in all of it. */
const LONGEST = 2_000_000;
/** A question is compared with each of them, however short they are. */
const MOST_PARAGRAPHS = 30_000;

const ENTITIES: Record<string, string> = { amp: '&', lt: '<', gt: '>', quot: '"', apos: "'" };

function readWord(bytes: Uint8Array): string {
  const name = 'word/document.xml';
  const parts = unzipSync(bytes, { filter: (part) => part.name === name && part.originalSize <= LARGEST });
  return Buffer.from(parts[name])
    .toString('utf8')
    .replace(/<w:(br|tab)\b[^>]*>/g, ' ')
    .replace(/<\/w:p>/g, '\n\n')
    .replace(/<[^>]+>/g, '')
    .replace(/&(\w+);/g, (entity, code) => ENTITIES[code] ?? entity);
}

/** Texts from older computers aren't UTF-8. */
function readPlain(bytes: Uint8Array): string {
  try {
    return new TextDecoder('utf-8', { fatal: true }).decode(bytes);
  } catch {
    return new TextDecoder('windows-1252').decode(bytes);
  }
}

/** Whether a line could be a heading. */
export const isShort = (line: string) => line.length < 60 && !/[.!?:;,]$/.test(line);

const ENDS = /[.!?:]$/;
const BEGINS = /^[\p{Lu}\d¿¡]/u;

/** PDFs and many plain texts break lines at the page's edge: joins the lines of a paragraph and sets headings apart. */
function paragraphsOf(text: string): string {
  const lines = text.split('\n').map((line) => line.trim());
  const nearlyFull = 0.8 * lines.reduce((longest, { length }) => Math.max(longest, length), 0);
  let isOver = true;
  return lines
    .map((line, at) => {
      const mayBegin = isOver || ENDS.test(lines[at - 1]);
      const isHeading = mayBegin && isShort(line) && BEGINS.test(line) && BEGINS.test(lines[at + 1] ?? '');
      const gap = isOver || isHeading ? '\n\n' : ' ';
      isOver = !line || isHeading || (ENDS.test(line) && line.length < nearlyFull);
      return gap + line;
    })
    .join('');
}

/** A document's text, or why it can't be read. */
export async function readDocument(
  bytes: Uint8Array,
  ending: string,
): Promise<{ text: string; errorMessage?: string }> {
  const pdf = ending === 'pdf' && (await import('unpdf')); // it is large, and few need it
  try {
    let text = '';
    if (pdf) text = (await pdf.extractText(new Uint8Array(bytes))).text.join('\n');
    else text = ending === 'docx' ? readWord(bytes) : readPlain(bytes);
    text = paragraphsOf(text).trim();
    if (text.length > LONGEST || text.split(/\n\n+/).length > MOST_PARAGRAPHS) {
      return { text: '', errorMessage: TOO_LONG };
    }
    return text ? { text } : { text, errorMessage: NO_TEXT };
  } catch {
    return { text: '', errorMessage: DAMAGED };
  }
}

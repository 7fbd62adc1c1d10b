import { unzipSync } from 'fflate';
import type { FileToRead } from '../../domain';

const NO_TEXT = 'No encontramos texto en el archivo. Si es un escaneo, súbelo como documento de texto.';
const DAMAGED = 'El archivo está dañado o protegido: no se puede leer.';

/** A document of this size holds less text than this; whatever unpacks to more wants to do harm. */
const LARGEST = 50 * 1024 * 1024;

const ENTITIES: Record<string, string> = { amp: '&', lt: '<', gt: '>', quot: '"', apos: "'" };

function readWord(bytes: Buffer): string {
  const name = 'word/document.xml';
  const parts = unzipSync(bytes, { filter: (part) => part.name === name && part.originalSize <= LARGEST });
  return Buffer.from(parts[name])
    .toString('utf8')
    .replace(/<w:(br|tab)\b[^>]*>/g, ' ')
    .replace(/<\/w:p>/g, '\n\n')
    .replace(/<[^>]+>/g, '')
    .replace(/&(\w+);/g, (entity, code) => ENTITIES[code] ?? entity);
}

/** What a document says, or why nobody can tell. */
export async function readDocument({ bytes, ending }: FileToRead): Promise<{ text: string; errorMessage?: string }> {
  const pdf = ending === 'pdf' && (await import('unpdf')); // it is large, and few need it
  try {
    let text = '';
    if (pdf) text = (await pdf.extractText(new Uint8Array(bytes))).text.join('\n\n');
    else text = ending === 'docx' ? readWord(bytes) : bytes.toString('utf8');
    return text.trim() ? { text } : { text, errorMessage: NO_TEXT };
  } catch {
    return { text: '', errorMessage: DAMAGED };
  }
}

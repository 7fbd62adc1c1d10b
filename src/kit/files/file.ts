import type { FilePart, PickedFile } from '@/api/multipart';
import type { Attachment } from '@/api/records';
import { mediaUrl } from '../values/media';

const OPEN_XML = 'application/vnd.openxmlformats-officedocument';

/** MIME types by the extension of a file's name. */
const DOCUMENTS = {
  pdf: 'application/pdf',
  doc: 'application/msword',
  docx: `${OPEN_XML}.wordprocessingml.document`,
  xls: 'application/vnd.ms-excel',
  xlsx: `${OPEN_XML}.spreadsheetml.sheet`,
  txt: 'text/plain',
  md: 'text/markdown',
};
const TYPES: Record<string, string | undefined> = {
  ...DOCUMENTS,
  jpg: 'image/jpeg',
  jpeg: 'image/jpeg',
  png: 'image/png',
  gif: 'image/gif',
  webp: 'image/webp',
  heic: 'image/heic',
  heif: 'image/heif',
  mp4: 'video/mp4',
  mov: 'video/quicktime',
  webm: 'video/webm',
  avi: 'video/avi',
  mkv: 'video/x-matroska',
  '3gp': 'video/3gpp',
  m4a: 'audio/mp4',
  mp3: 'audio/mpeg',
  aac: 'audio/aac',
  ogg: 'audio/ogg',
  oga: 'audio/ogg',
  opus: 'audio/ogg',
  wav: 'audio/wav',
  weba: 'audio/webm',
  flac: 'audio/flac',
};

/** What a screen accepts: pictures, videos, and documents by their extension. */
export type FileKind = 'image' | 'video' | keyof typeof DOCUMENTS;

const endingOf = (path = '') => /\.(\w+)(\?.*)?$/.exec(path)?.[1].toLowerCase() ?? '';

export const mimeTypeOf = (kind: FileKind) => (kind in DOCUMENTS ? TYPES[kind]! : `${kind}/*`);

/** "PDF, JPG, PNG", for people who have picked another kind. */
export const describeKinds = (kinds: readonly FileKind[]) =>
  kinds.map((kind) => (kind === 'image' ? 'JPG, PNG' : kind === 'video' ? 'MP4' : kind.toUpperCase())).join(', ');

/** Some computers give a Word file a wrong type or none: so its extension counts, too. */
export const isOfKind = ({ name, type }: FilePart, kinds: readonly FileKind[]) =>
  kinds.some((kind) => type.startsWith(mimeTypeOf(kind).replace('*', '')) || endingOf(name) === kind);

/** Downloads are often called "Recibo%20de%20agua.pdf". The server decodes such a name: the app has to know it so, too. */
function decoded(name: string): string {
  try {
    const read = decodeURIComponent(name);
    return read === name ? name : decoded(read); // some were encoded twice
  } catch {
    return name; // "50% más.pdf"
  }
}

/** A picked file as it is sent. Not every system gives its name and type. */
export function toFilePart({ uri, lastModified, ...found }: PickedFile): FilePart {
  const name = decoded(found.name || uri.split('/').pop() || 'archivo').replace(/[\\/]/g, '_');
  return { uri, name, type: found.type || TYPES[endingOf(name)] || 'application/octet-stream', lastModified };
}

/** A file that was just picked, or one that the server holds: some records have no more than its address. */
export type AnyFile = FilePart | Attachment | { url: string } | string;
type Fields = Partial<FilePart & Attachment>;

const fieldsOf = (file: AnyFile): Fields => (typeof file === 'string' ? { url: file } : file);

function isMedia(group: 'image/' | 'video/', file: AnyFile): boolean {
  const { type, mimetype, url, originalName } = fieldsOf(file);
  return [type ?? mimetype, TYPES[endingOf(url || originalName)]].some((told) => told?.toLowerCase().startsWith(group));
}
export const isImageMedia = (file: AnyFile) => isMedia('image/', file);
export const isVideoMedia = (file: AnyFile) => isMedia('video/', file);

/** Sounds that browsers play, by the names that systems have for them. Old phones record AMR, which none does. */
const PLAYED = /^audio\/(x-)?(mp4|m4a|mpeg|mp3|aac|ogg|opus|webm|wave?|flac)\b/i;

/** Many systems give a voice note a wrong type or none: so its extension counts, too. */
export function isPlayedSound(file: AnyFile): boolean {
  const { type, mimetype, uri, url } = fieldsOf(file);
  const told = [type ?? mimetype, TYPES[endingOf(nameOf(file))], TYPES[endingOf(uri ?? url)]];
  return PLAYED.test(told.find((each) => each && each !== 'application/octet-stream') ?? '');
}

export function addressOf(file: AnyFile): string | null {
  const { uri, url } = fieldsOf(file);
  return mediaUrl(uri ?? url);
}

/** Where stored files are on this device, by their address on the server. */
const copies = new Map<string | null, string>();

/** Remembers the local copy of an uploaded file, so that it needn't be downloaded to be shown. */
export const keepCopy = (stored: AnyFile, sent: FilePart) => void copies.set(addressOf(stored), sent.uri);
export const copyOf = (file: AnyFile) => copies.get(addressOf(file));

export function nameOf(file: AnyFile): string {
  const { name, originalName, filename } = fieldsOf(file);
  return name || originalName || filename || '';
}

/** "PDF", or nothing when it can't be told. */
export function formatOf(file: AnyFile): string {
  const { type, mimetype, uri, url } = fieldsOf(file);
  const byType = Object.keys(DOCUMENTS).find((ending) => TYPES[ending] === (type ?? mimetype));
  const known = [endingOf(nameOf(file)), byType, endingOf(uri ?? url)].find((ending) => ending && TYPES[ending]);
  return known?.toUpperCase() ?? '';
}

/**
 * The file of a scanned document, from its address and its type: "pdf", or anything else for a picture. Null if there
 * is no address. `name` is the name of the downloaded file.
 */
export function scanOf(url?: string | null, type?: string | null, name?: string) {
  if (!url || !mediaUrl(url)) return null;
  const isPdf = type === 'pdf' || endingOf(url) === 'pdf';
  const file: Attachment = { url, originalName: name ?? url.split('/').pop() };
  return { isPdf, file: isPdf ? { ...file, mimetype: DOCUMENTS.pdf } : file };
}

import multer from 'multer';
import type { Request, RequestHandler, Response } from 'express';
import type { Attachment } from '@/api/records';
import { fail, Failure } from './input';
import { newId, newToken } from './store';

type Kind = 'image' | 'audio' | 'video' | 'pdf' | 'word' | 'sheet' | 'text' | 'other';
/** A demo picture comes as a function, which runs when somebody first opens it: drawing all would slow the start. */
type Content = Buffer | (() => Buffer);
interface StoredFile {
  content: Content;
  type: string;
  kind: Kind;
  name: string;
}
/** A stored file as records carry it. */
type Upload = Attachment & { url: string };

const OPEN_XML = 'application/vnd.openxmlformats-officedocument';
const ADDRESS = '/api/uploads/';

const ascii = (bytes: Buffer, from: number, to: number) => bytes.toString('latin1', from, to);

const PNG = { kind: 'image', type: 'image/png', ending: 'png' } as const;

/** Tells a file's type by its bytes, never by its name: browsers go by the content, too. */
function judge(bytes: Buffer, claimed = ''): { kind: Kind; type: string; ending: string } {
  const sound = claimed.startsWith('audio/');
  const head = ascii(bytes, 0, 12);
  const brand = head.slice(4, 8) === 'ftyp' ? head.slice(8, 12) : '';
  const is = (kind: Kind, type: string, ending: string) => ({ kind, type, ending });

  if (head.startsWith('\x89PNG\r\n\x1a\n')) return PNG;
  if (head.startsWith('\xff\xd8\xff')) return is('image', 'image/jpeg', 'jpg');
  if (/^GIF8[79]a/.test(head)) return is('image', 'image/gif', 'gif');
  if (head.startsWith('RIFF') && head.endsWith('WEBP')) return is('image', 'image/webp', 'webp');
  if (/^(heic|heix|mif1|msf1)$/.test(brand)) return is('image', 'image/heic', 'heic');
  if (brand === 'avif') return is('image', 'image/avif', 'avif');
  if (head.startsWith('%PDF-')) return is('pdf', 'application/pdf', 'pdf');
  if (brand) return sound || brand === 'M4A ' ? is('audio', 'audio/mp4', 'm4a') : is('video', 'video/mp4', 'mp4');
  if (head.startsWith('\x1aE\xdf\xa3'))
    return sound ? is('audio', 'audio/webm', 'weba') : is('video', 'video/webm', 'webm');
  if (head.startsWith('OggS')) return is('audio', 'audio/ogg', 'ogg');
  if (head.startsWith('RIFF') && head.endsWith('WAVE')) return is('audio', 'audio/wav', 'wav');
  if (/^(ID3|\xff[\xfb\xf3\xf2])/.test(head)) return is('audio', 'audio/mpeg', 'mp3');
  if (/^\xff[\xf1\xf9]/.test(head)) return is('audio', 'audio/aac', 'aac');
  const office = OFFICE.find(([start, part]) => head.startsWith(start) && bytes.includes(part));
  if (office) return is(office[2], office[3], office[4]);
  // Never served under the type it claims: a script in an HTML page would run with the app's rights.
  const isText = bytes.length > 0 && !/[^\t\n\f\r\x20-\xff]/.test(ascii(bytes, 0, 4096));
  return is(isText ? 'text' : 'other', 'application/octet-stream', isText ? 'txt' : 'bin');
}

/** How these files begin, and a part that tells which of them it is. */
const OFFICE: [start: string, part: string | Buffer, kind: Kind, type: string, ending: string][] = [
  ['PK\x03\x04', 'word/document.xml', 'word', `${OPEN_XML}.wordprocessingml.document`, 'docx'],
  ['PK\x03\x04', 'xl/workbook.xml', 'sheet', `${OPEN_XML}.spreadsheetml.sheet`, 'xlsx'],
  ['\xd0\xcf\x11\xe0', Buffer.from('WordDocument', 'utf16le'), 'word', 'application/msword', 'doc'],
  ['\xd0\xcf\x11\xe0', Buffer.from('Workbook', 'utf16le'), 'sheet', 'application/vnd.ms-excel', 'xls'],
];

/** What browsers may display; anything else they download. */
const SHOWN: Kind[] = ['image', 'audio', 'video', 'pdf'];

/** Strikes out the addresses that stand anywhere in a record. */
function strikeNamed(urls: Set<string>, value: unknown) {
  if (typeof value === 'string') {
    if (value.startsWith(ADDRESS)) urls.delete(value);
  } else if (value && typeof value === 'object') {
    for (const each of Object.values(value)) strikeNamed(urls, each);
  }
}

/** `records` gives those of all tables. */
export function createUploads(records: () => object[]) {
  const files = new Map<string, StoredFile>();
  return {
    /** Keeps a file and gives the record that names it. Its address can't be guessed. */
    keep(content: Content, originalName: string, claimed?: string): Upload {
      const { kind, type, ending } = typeof content === 'function' ? PNG : judge(content, claimed);
      const name = `${newToken()}.${ending}`;
      files.set(name, { content, type, kind, name: originalName });
      return {
        _id: newId(),
        url: ADDRESS + name,
        mimetype: kind === 'text' || kind === 'other' ? claimed || type : type,
        originalName,
      };
    },
    /** Checks that an address sent by a client is a file of this server: `optional(body.coverUrl, uploads.own)`. */
    own: (value: unknown, what = 'archivo'): string =>
      typeof value === 'string' && value.startsWith(ADDRESS) && files.has(value.slice(ADDRESS.length))
        ? value
        : fail(400, `Revisa este dato: ${what}.`, 'INVALID'),
    /**
     * For the files of a record that has been deleted or changed: whoever kept their address can't open them any more.
     * Those that another record still names stay, since people use each other's pictures.
     */
    remove(...urls: (string | null | undefined)[]) {
      const unused = new Set(urls.flatMap((url) => url || []));
      if (unused.size) records().forEach((record) => strikeNamed(unused, record));
      for (const url of unused) files.delete(url.slice(ADDRESS.length));
    },
    /** Displays a file; with `?download=1&name=…` the browser saves it under that name. */
    serve: ((req, res) => {
      const file = files.get(String(req.params.name));
      if (!file) return void res.status(404).type('text').send('No existe.');
      const { download, name = file.name } = req.query;
      const place = download || !SHOWN.includes(file.kind) ? 'attachment' : 'inline';
      res.set({
        'Content-Type': file.type,
        'Content-Disposition': `${place}; filename*=UTF-8''${encodeURIComponent(String(name)).replace(/['()*]/g, escape)}`,
        'X-Content-Type-Options': 'nosniff',
        // A file never changes but may be deleted: browsers cache it, and ask each time whether it still exists.
        'Cache-Control': 'private, no-cache',
        ETag: `"${String(req.params.name)}"`,
      });
      if (typeof file.content === 'function') file.content = file.content();
      res.send(file.content);
    }) satisfies RequestHandler,
  };
}

export type Uploads = ReturnType<typeof createUploads>;

/** The type of a scanned paper as records have it: payment proofs, certifications. */
export const scanTypeOf = ({ mimetype }: Upload) => (mimetype === 'application/pdf' ? 'pdf' : 'image');

/** Half a minute of a phone's video. */
const LARGEST = 80 * 1024 * 1024;
/** A whole form, which is held in memory: five videos, or photos of all machines of a gym. */
const LARGEST_FORM = 5 * LARGEST;
const tooLarge = (code: string) => new Failure(413, 'El archivo es demasiado grande, o son demasiados.', code);

const parseForm = multer({
  storage: multer.memoryStorage(),
  defParamCharset: 'utf8',
  limits: { fileSize: LARGEST, files: 100, fields: 200 },
}).any();

/** Reads a form's parts: files into memory, text as the text it is. */
export const readForm = (req: Request, res: Response) =>
  new Promise<void>((resolve, reject) => {
    // Node reads no more than the announced length; a request without one could be of any size.
    if (!(Number(req.headers['content-length']) <= LARGEST_FORM)) return reject(tooLarge('LIMIT_FORM_SIZE'));
    parseForm(req, res, (error?: unknown) => {
      const code = error instanceof multer.MulterError ? error.code : '';
      if (!error) resolve();
      else if (code.startsWith('LIMIT_')) reject(tooLarge(code));
      else reject(new Failure(400, 'No se entiende lo enviado.', 'INVALID'));
    });
  });

/** Phones send a file's name percent-encoded, browsers as it is. */
function nameOf({ originalname }: Express.Multer.File): string {
  try {
    return decodeURIComponent(originalname);
  } catch {
    return originalname;
  }
}

export interface FileToRead {
  bytes: Buffer;
  name: string;
  /** By its bytes, whatever the name says. */
  ending: string;
}

/** The files of one call. Nothing is kept until a route asks for it; `kept` then gets its address. */
export function filesOf(uploads: Uploads, parts: Express.Multer.File[], kept: string[] = []) {
  const take = (name: string, kinds?: readonly Kind[]): Upload[] =>
    parts
      .filter((part) => part.fieldname === name)
      .map((part) => {
        if (kinds && !kinds.includes(judge(part.buffer, part.mimetype).kind)) {
          const why = part.size ? 'Ese tipo de archivo no se puede usar aquí.' : 'Ese archivo está vacío.';
          fail(400, why, 'FILE_TYPE');
        }
        const upload = uploads.keep(part.buffer, nameOf(part), part.mimetype);
        kept.push(upload.url);
        return upload;
      });
  return {
    /** A file that is only read, not stored. */
    fileToRead(name: string): FileToRead | undefined {
      const part = parts.find((each) => each.fieldname === name);
      return part && { bytes: part.buffer, name: nameOf(part), ending: judge(part.buffer).ending };
    },
    files: take,
    file: (name: string, ...kinds: Kind[]): Upload | undefined => take(name, kinds.length ? kinds : undefined)[0],
  };
}

import { promisify } from 'node:util';
import { brotliCompress, constants, gzip } from 'node:zlib';
import type { Request, Response } from 'express';

const QUICK = { params: { [constants.BROTLI_PARAM_QUALITY]: 5 } };
const METHODS = {
  br: (text: Buffer) => promisify(brotliCompress)(text, QUICK),
  // Browsers accept brotli only over HTTPS or from this machine, not from phones on the local network.
  gzip: (text: Buffer) => promisify(gzip)(text),
};
const ENCODINGS = Object.keys(METHODS) as (keyof typeof METHODS)[];
/** Anything shorter fits into one network packet anyway. */
const WORTHWHILE = 1400;

const cached = new Map<string, Promise<Buffer>>();

/** Sends a text in the smallest form that the client can read. With a `key`, the compressed text is cached. */
export async function sendText(req: Request, res: Response, text: Buffer, key?: string) {
  const encoding = text.length > WORTHWHILE && ENCODINGS.find((each) => req.acceptsEncodings(each));
  res.vary('Accept-Encoding');
  if (!encoding) return void res.send(text);
  const compressed = cached.get(encoding + key) ?? METHODS[encoding](text);
  if (key) cached.set(encoding + key, compressed);
  const content = await compressed;
  res.set('Content-Encoding', encoding).send(content);
}

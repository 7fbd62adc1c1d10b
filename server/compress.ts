import { promisify } from 'node:util';
import { brotliCompress, constants, gzip } from 'node:zlib';
import type { Request, Response } from 'express';

const QUICK = { params: { [constants.BROTLI_PARAM_QUALITY]: 5 } };
const METHODS = {
  br: (text: Buffer) => promisify(brotliCompress)(text, QUICK),
  // Without a certificate, as for phones on the local network, browsers take nothing newer.
  gzip: (text: Buffer) => promisify(gzip)(text),
};
const ENCODINGS = Object.keys(METHODS) as (keyof typeof METHODS)[];
/** Less than this travels in one packet anyway. */
const WORTHWHILE = 1400;

const kept = new Map<string, Promise<Buffer>>();

/** Sends a text in the smallest form that the client can read. What has a `key` is compressed once and kept. */
export async function sendText(req: Request, res: Response, text: Buffer, key?: string) {
  const encoding = text.length > WORTHWHILE && ENCODINGS.find((each) => req.acceptsEncodings(each));
  res.vary('Accept-Encoding');
  if (!encoding) return void res.send(text);
  const compressed = kept.get(encoding + key) ?? METHODS[encoding](text);
  if (key) kept.set(encoding + key, compressed);
  const content = await compressed;
  res.set('Content-Encoding', encoding).send(content);
}

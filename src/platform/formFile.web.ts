import type { FilePart } from '@/api/multipart';

/** The object URLs of the files that were sent last. */
const sent = new Set<string>();
const MOST = 200;

/**
 * At a gate the page stays open for weeks, and each photo takes memory until its object URL is revoked. The last ones
 * sent are kept, as screens still show them; what hasn't been sent yet is never revoked.
 */
function noteSent(address: string) {
  sent.delete(address); // the same again, after a failure
  sent.add(address);
  const [oldest] = sent;
  if (sent.size > MOST && sent.delete(oldest)) URL.revokeObjectURL(oldest);
}

/** A browser's form takes a file's content only; a record would arrive as "[object Object]". */
export async function formFile({ uri, name, type }: FilePart): Promise<Blob> {
  const content = await (await fetch(uri)).blob();
  noteSent(uri);
  return new File([content], name, { type });
}

import type { FilePart } from '@/api/multipart';

/** The addresses of the files that were sent last. */
const sent = new Set<string>();
const MOST = 200;

/**
 * At a gate the page stays open for weeks, and each photo takes its memory until its address is given up. Those that were
 * sent last are still shown from here; what nobody has sent yet is never given up.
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

import type { FilePart } from '../api/multipart';

/** A browser's form takes a file's content only; a record would arrive as "[object Object]". */
export async function formFile({ uri, name, type }: FilePart): Promise<Blob> {
  const content = await (await fetch(uri)).blob();
  return new File([content], name, { type });
}

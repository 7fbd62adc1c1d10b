/** The first `most` characters of a text. Never half an emoji: a file with such a name can't be saved. */
export function cut(text: string, most: number): string {
  if (text.length <= most) return text;
  const last = text.charCodeAt(most - 1);
  return text.slice(0, last >= 0xd800 && last < 0xdc00 ? most - 1 : most);
}

/** The same with "…" at the end, for texts that people read. */
export const shorten = (text: string, most: number) => (text.length > most ? `${cut(text, most)}…` : text);

/** More than any form takes. */
const MOST = 200;
const held: string[] = [];

/**
 * In a browser, the address of a file that the page itself holds. Of all that is picked, taken and recorded it keeps the
 * newest: at a gate it stays open for weeks, and each photo takes its memory until the address is given up.
 */
export function holdFile(content: Blob): string {
  const address = URL.createObjectURL(content);
  if (held.push(address) > MOST) URL.revokeObjectURL(held.shift()!);
  return address;
}

/** Null where nothing is typed, NaN for what isn't a whole number. */
export function parseCount(typed: string): number | null {
  const text = typed.trim();
  if (!text) return null;
  return /^\d+$/.test(text) ? Number(text) : NaN;
}

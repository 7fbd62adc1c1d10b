/** "#ABC" and "#AABBCC" as "#aabbcc"; null for anything else. */
export function normalizeHex(color: string): string | null {
  if (/^#[\da-f]{6}$/i.test(color)) return color.toLowerCase();
  if (/^#[\da-f]{3}$/i.test(color)) return color.replace(/[\da-f]/gi, '$&$&').toLowerCase();
  return null;
}

const twoDigits = (channel: number) => Math.round(channel).toString(16).padStart(2, '0');

/** The colour at that opacity (0 to 1). A colour that isn't hex comes back as it is. */
export function withAlpha(color: string, alpha: number): string {
  const hex = normalizeHex(color);
  return hex ? hex + twoDigits(Math.min(1, Math.max(0, alpha)) * 255) : color;
}

function channels(color: string): number[] {
  const hex = normalizeHex(color);
  if (!hex) throw new Error(`Color no soportado: ${color}`);
  return [1, 3, 5].map((at) => parseInt(hex.slice(at, at + 2), 16) / 255);
}

/** A mix of two colours; `weight` (0 to 1) is the share of the first. */
export function blend(first: string, second: string, weight: number): string {
  const other = channels(second);
  const mixed = channels(first).map((value, i) => value * weight + other[i] * (1 - weight));
  return `#${mixed.map((value) => twoDigits(value * 255)).join('')}`;
}

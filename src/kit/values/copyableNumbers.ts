/**
 * Splits a text at the phone-like numbers in it: every second part is one. They may contain blanks of any kind, but
 * neither line breaks nor tabs, which separate the columns of a pasted table.
 */
export const splitAtNumbers = (text: string): string[] => text.split(/(\+?\d[\d\p{Zs}.-]{5,}\d)/u);

/** The phone-like numbers in a text, as they are written there, each once: of seven digits or more. */
export function copyableNumbers(text: string): string[] {
  const found = splitAtNumbers(text).filter((_, at) => at % 2);
  return [...new Set(found.filter((number) => number.replace(/\D/g, '').length >= 7))];
}

/**
 * A text in parts: every second one, from the second on, is a number of telephones or the like. Blanks of any kind may
 * stand within it, but it ends with its line, and with its column where a table was pasted.
 */
export const splitAtNumbers = (text: string): string[] => text.split(/(\+?\d[\d\p{Zs}.-]{5,}\d)/u);

/** The phone-like numbers in a text, as they are written there, each once: of seven digits or more. */
export function copyableNumbers(text: string): string[] {
  const found = splitAtNumbers(text).filter((_, at) => at % 2);
  return [...new Set(found.filter((number) => number.replace(/\D/g, '').length >= 7))];
}

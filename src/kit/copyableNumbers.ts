/** The phone-like numbers in a text, as they are written there, each once: of seven digits or more. */
export function copyableNumbers(text: string): string[] {
  const found = text.match(/\+?\d[\d\s.-]{5,}\d/g) ?? [];
  return [...new Set(found.filter((number) => number.replace(/\D/g, '').length >= 7))];
}

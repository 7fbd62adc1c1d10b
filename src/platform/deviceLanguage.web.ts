/** A browser says it at once; asking the package would work out calendars and currencies as well. */
export const deviceLanguage = (): string | null | undefined => navigator.languages?.[0] ?? navigator.language;

export function setPageLanguage(language: string) {
  document.documentElement.lang = language;
}

/** Without `expo-localization`, which would also work out calendars and currencies while the app starts. */
export const deviceLanguage = (): string | null | undefined => navigator.languages?.[0] ?? navigator.language;

export function setPageLanguage(language: string) {
  document.documentElement.lang = language;
}

const LONGEST = 40;

/** What of a text can stand before the "@" of a building's address. Whoever pastes a whole address means its beginning. */
export const cleanEmailAlias = (text: string) =>
  text
    .toLowerCase()
    .replace(/@.*$/s, '')
    .replace(/[^a-z0-9._-]/g, '')
    .slice(0, LONGEST);

/** No mail leaves an address with a point at its ends, or with two in a row. */
export const hasWrongPoint = (alias: string) => /^\.|\.$|\.\./.test(alias);

/** "PH Peñón" → "phpenon". Nothing when the name has neither letters nor digits. */
export const suggestEmailAlias = (name: string) =>
  name
    .normalize('NFD')
    .toLowerCase()
    .replace(/[^a-z0-9]/g, '')
    .slice(0, LONGEST);

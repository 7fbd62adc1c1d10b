const LONGEST = 40;

/** Keeps of a typed or pasted text what an e-mail address may have before its "@". */
export const cleanEmailAlias = (text: string) =>
  text
    .toLowerCase()
    .replace(/@.*$/s, '')
    .replace(/[^a-z0-9._-]/g, '')
    .slice(0, LONGEST);

/** Mail servers refuse a point at the beginning or end of this part, and two in a row. */
export const hasWrongPoint = (alias: string) => /^\.|\.$|\.\./.test(alias);

/** "PH Peñón" → "phpenon". Nothing when the name has neither letters nor digits. */
export const suggestEmailAlias = (name: string) =>
  name
    .normalize('NFD')
    .toLowerCase()
    .replace(/[^a-z0-9]/g, '')
    .slice(0, LONGEST);

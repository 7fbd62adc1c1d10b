/** Some bytes that nobody can foresee. */
export const randomBytes = (): number[] => [...crypto.getRandomValues(new Uint8Array(16))];

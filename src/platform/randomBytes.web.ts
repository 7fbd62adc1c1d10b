/** Random bytes for what nobody may guess. */
export const randomBytes = (): number[] => [...crypto.getRandomValues(new Uint8Array(16))];

/** The time until a server would respond. */
export const wait = (ms: number) => new Promise<void>((done) => setTimeout(done, ms));
/** A callback for what has no effect in the gallery. */
export const nothing = () => undefined;

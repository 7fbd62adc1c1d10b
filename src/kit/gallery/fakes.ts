/** In place of what a server or a screen would do. */
export const wait = (ms: number) => new Promise<void>((done) => setTimeout(done, ms));
export const nothing = () => undefined;

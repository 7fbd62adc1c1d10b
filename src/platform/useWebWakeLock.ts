/** Phones keep their usual time until the screen goes dark. */
export const useWebWakeLock = (_isWanted: boolean) => undefined;

/** Only browsers keep the screen lit; phones go dark as their owner has set them. */
export const useWebWakeLock = (_isWanted: boolean) => undefined;

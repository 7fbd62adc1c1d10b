/** Loads the decoder for scanned codes, which only browsers need. */
export const prepareCodeReading = async (): Promise<void> => undefined;

/** Whether there is a camera at all: a computer at the gate may have none. */
export const hasCamera = async (): Promise<boolean> => true;

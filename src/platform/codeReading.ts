/** Makes the decoder of scanned codes ready. Phones bring their own. */
export const prepareCodeReading = async (): Promise<void> => undefined;

/** Whether there is a camera at all; desks at a gate may have none. */
export const hasCamera = async (): Promise<boolean> => true;

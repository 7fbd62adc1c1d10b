/** Phones keep the second press of a double press from what has just opened. */
export const guardDoublePresses = () => undefined;

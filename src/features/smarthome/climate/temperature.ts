/** Drops what a temperature field doesn't accept. */
export const keepTemp = (typed: string) => typed.replace(/[^\d.,]/g, '');

/** "23,5" and "23.5" are 23.5. An empty text is 0 and one that is no number NaN: neither is in range. */
export const readTemp = (text: string) => Number(text.replace(',', '.'));

export const showTemp = (value: number) => String(value).replace('.', ',');

/** The limits of what an air conditioner can be set to. */
export const [COLDEST, WARMEST] = [16, 30];
export const isInRange = (temp: number) => temp >= COLDEST && temp <= WARMEST;

/** A reading, to the nearest tenth: 22.46 is "22,5". */
export const roundTemp = (value: number) => showTemp(Math.round(value * 10 + 1e-9) / 10); // 22.45 is a little less

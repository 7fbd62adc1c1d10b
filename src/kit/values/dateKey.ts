const twoDigits = (value: number) => String(value).padStart(2, '0');

/**
 * "2026-05-03": the calendar day of a moment (now, if none is given) by the device's own clock; "" for none. A bare day
 * stays that day.
 */
export function toDateKey(moment: Date | number | string = new Date()): string {
  const date = new Date(moment);
  if (Number.isNaN(date.getTime())) return '';
  if (typeof moment === 'string' && /^\d{4}-\d{2}-\d{2}$/.test(moment)) return moment;
  return `${String(date.getFullYear()).padStart(4, '0')}-${twoDigits(date.getMonth() + 1)}-${twoDigits(date.getDate())}`;
}

/** The one member whose null is kept: it marks the end of a protocol. */
const MEANT = 'nextStepId';

/**
 * Copies a response as the app's types and checks know it, at any depth:
 * - Members that are null are absent: the server writes null where it has nothing. A null in a list keeps its place.
 * - Lines end as they were typed: in a form with files, browsers send each break as two characters.
 */
export function normalized<T>(value: T): T {
  if (typeof value === 'string') return (value.includes('\r') ? value.replaceAll('\r\n', '\n') : value) as typeof value;
  if (typeof value !== 'object' || value === null) return value;
  if (Array.isArray(value)) return value.map((item: unknown) => normalized(item)) as T;
  // Deleting members instead is four times as slow, and so is every later look at the records.
  const kept = {} as typeof value;
  for (const name in value) {
    const member = value[name];
    if (member !== null || name === MEANT) kept[name] = normalized(member);
  }
  return kept;
}

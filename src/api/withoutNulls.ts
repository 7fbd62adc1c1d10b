/** The one member whose null is kept: it marks the end of a protocol. */
const MEANT = 'nextStepId';

/**
 * Copies a response without its null members, at any depth. The server writes null where it has nothing; the app's
 * types and checks know only absent members. A null in a list keeps its place.
 */
export function withoutNulls<T>(value: T): T {
  if (typeof value !== 'object' || value === null) return value;
  if (Array.isArray(value)) return value.map((item: unknown) => withoutNulls(item)) as T;
  // Deleting members instead is four times as slow, and so is every later look at the records.
  const kept = {} as typeof value;
  for (const name in value) {
    const member = value[name];
    if (member !== null || name === MEANT) kept[name] = withoutNulls(member);
  }
  return kept;
}

/** The one member whose null means something: a protocol ends where no step follows. */
const MEANT = 'nextStepId';

/**
 * What the server sent, as a copy without its null members, however deep they lie. The server writes null where it has
 * nothing, and everything here asks whether a member is absent. A null in a list keeps its place.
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

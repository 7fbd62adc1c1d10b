import { uuid } from 'expo';

/** Some bytes that nobody can foresee. React Native has none of its own: these come out of the system's random id. */
export function randomBytes(): number[] {
  const pairs = uuid.v4().replaceAll('-', '').match(/../g) ?? [];
  return pairs.filter((_, at) => at !== 6 && at !== 8).map((pair) => parseInt(pair, 16)); // those two are partly fixed
}

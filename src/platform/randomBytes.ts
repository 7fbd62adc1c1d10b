import { uuid } from 'expo';

/** Random bytes for what nobody may guess. React Native has no source of them: the system's random id serves as one. */
export function randomBytes(): number[] {
  const pairs = uuid.v4().replaceAll('-', '').match(/../g) ?? [];
  return pairs.filter((_, at) => at !== 6 && at !== 8).map((pair) => parseInt(pair, 16)); // those two are partly fixed
}

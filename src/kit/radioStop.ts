import { Platform } from 'react-native';

/**
 * Where the Tab key stops in a group of radios: once, at the chosen one or else at the first. From there the arrow keys
 * lead on, see `platform/setUp.web.ts`. Gives the `tabIndex` of each.
 */
export function radioStop<V>(values: readonly V[], chosen: V | null | undefined) {
  const stop = values.some((value) => value === chosen) ? chosen : values[0];
  return (value: V) => (Platform.OS !== 'web' || value === stop ? 0 : -1);
}

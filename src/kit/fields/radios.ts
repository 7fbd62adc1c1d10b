import { Platform } from 'react-native';

interface Group<V> {
  value: V | null | undefined;
  onChange: (value: V) => void;
  disabled?: boolean;
}

/**
 * Makes each `Pressable` of a group a radio button.
 *
 *     const radio = radiosOf(SIZES, form.field('size'));
 *     SIZES.map((size) => <Pressable key={size} {...radio(size)} … />)
 */
export function radiosOf<V>(values: readonly V[], { value, onChange, disabled }: Group<V>) {
  const tabIndexOf = radioStop(values, value);
  return (each: V) => ({
    role: 'radio' as const,
    'aria-checked': each === value,
    'aria-disabled': disabled,
    disabled,
    tabIndex: tabIndexOf(each),
    onPress: () => onChange(each),
  });
}

/**
 * Where the Tab key stops in a group of radios: once, at the chosen one or else at the first. From there the arrow keys
 * lead on, see `platform/setUp.web.ts`. Gives the `tabIndex` of each.
 */
export function radioStop<V>(values: readonly V[], chosen: V | null | undefined) {
  const stop = values.some((value) => value === chosen) ? chosen : values[0];
  return (value: V): 0 | -1 => (Platform.OS !== 'web' || value === stop ? 0 : -1);
}

import type { NavigationProp } from '@react-navigation/native';
import type { Routes } from './screens';

/** What a screen gets as `navigation`. */
export type Navigation = Pick<NavigationProp<ReactNavigation.RootParamList>, 'navigate'>;

/** The screens that open without parameters. */
export type PlainRoute = { [N in keyof Routes]: undefined extends Routes[N] ? N : never }[keyof Routes];

/** An entry of a table that opens a screen: `Field` is the key with the screen's name, which `params` have to match. */
export type Opens<Field extends string> = {
  [N in keyof Routes]: Record<Field, N> & (N extends PlainRoute ? { params?: Routes[N] } : { params: Routes[N] });
}[keyof Routes];

/** Opens such an entry's screen. The compiler can't check a name that varies: `Opens` has done so already. */
export const openRoute = (navigation: Navigation, name: keyof Routes, params?: object, options?: { pop: boolean }) =>
  (navigation.navigate as (name: string, params?: object, options?: object) => void)(name, params, options);

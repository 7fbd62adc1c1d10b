import type { NavigationProp } from '@react-navigation/native';
import type { Routes } from './screens';

/** What a screen gets as `navigation`. */
export type Navigation = Pick<NavigationProp<ReactNavigation.RootParamList>, 'navigate'>;

/** An entry of a table that opens a screen: its name stands in the field `Field`, and its parameters must fit it. */
export type Opens<Field extends string> = {
  [Name in keyof Routes]: Record<Field, Name> & { params?: Routes[Name] };
}[keyof Routes];

/** The compiler can't follow a name that is still open; `Opens` has checked it with its parameters. */
export const openRoute = (navigation: Navigation, name: keyof Routes, params?: object, options?: { pop: boolean }) =>
  (navigation.navigate as (name: string, params?: object, options?: object) => void)(name, params, options);

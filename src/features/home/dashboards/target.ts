import type { Navigation } from '../featureCards';

type Routes = ReactNavigation.RootParamList;

/** An entry of a table that opens a screen: its name stands in the field `Field`, and its parameters must fit it. */
export type Opens<Field extends string> = {
  [Name in keyof Routes]: Record<Field, Name> & { params?: Routes[Name] };
}[keyof Routes];

/** The compiler can't follow a name that is still open; `Opens` has checked it with its parameters. */
export const openRoute = (navigation: Navigation, name: keyof Routes, params?: object) =>
  (navigation.navigate as (name: string, params?: object) => void)(name, params);

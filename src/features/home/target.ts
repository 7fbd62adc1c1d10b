import type { NavigationProp } from '@react-navigation/native';

type Routes = ReactNavigation.RootParamList;

/** What a screen gets as `navigation`. */
export type Navigation = Pick<NavigationProp<Routes>, 'navigate'>;

/** An entry of a table that opens a screen: its name stands in the field `Field`, and its parameters must fit it. */
export type Opens<Field extends string> = {
  [Name in keyof Routes]: Record<Field, Name> & { params?: Routes[Name] };
}[keyof Routes];

/** The compiler can't follow a name that is still open; `Opens` has checked it with its parameters. */
export const openRoute = (navigation: Navigation, name: keyof Routes, params?: object) =>
  (navigation.navigate as (name: string, params?: object) => void)(name, params);

/** Opens what a tile or a row with this label stands for. Topics of one audience take the label for their header. */
export const openTile = (navigation: Navigation, { route, params }: Opens<'route'>, label: string) =>
  openRoute(navigation, route, route === 'TemasAbiertos' && params ? { ...params, title: label } : params);

/**
 * For an owner who looks at the building as its board: the list of cases would show them their own, and not those that
 * were counted.
 */
export const asBoard = (navigation: Navigation): Navigation => ({
  navigate: ((name: keyof Routes, params?: object) =>
    openRoute(navigation, name, name === 'ExpedienteList' ? { junta: true } : params)) as Navigation['navigate'],
});

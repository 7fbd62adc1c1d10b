import { openRoute, type Navigation, type Opens } from '@/kit/routing/openRoute';
import type { Routes } from '@/kit/routing/screens';

/** Opens the screen of a tile or row. The list of topics of one audience takes its label as the header's title. */
export const openTile = (navigation: Navigation, { route, params }: Opens<'route'>, label: string) =>
  openRoute(navigation, route, route === 'TemasAbiertos' && params ? { ...params, title: label } : params);

/**
 * The navigation of owners who look at the board's figures: it opens the list of cases as the board sees it. As owners,
 * they would find only their own cases there, not those that were counted.
 */
export const asBoard = (navigation: Navigation): Navigation => ({
  navigate: ((name: keyof Routes, params?: object) =>
    openRoute(navigation, name, name === 'ExpedienteList' ? { junta: true } : params)) as Navigation['navigate'],
});

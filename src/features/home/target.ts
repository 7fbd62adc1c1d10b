import { openRoute, type Navigation, type Opens } from '@/kit/routing/openRoute';
import type { Routes } from '@/kit/routing/screens';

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

import type { Refresher } from './refresh';

/** Phones pull to refresh: only browsers need a line for it. */
export const RefreshLine = (_props: { control?: Refresher }): null => null;

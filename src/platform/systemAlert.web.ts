import type { SystemAlert } from './systemAlert';

/** React Native's alert does nothing in a browser: the app's own dialog takes over. */
export const showSystemAlert = (_alert: SystemAlert): boolean => false;

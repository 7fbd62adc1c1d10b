import type { ReactNode } from 'react';

/** On phones the system does what LayerWindow.web.tsx does in browsers. */
export const LayerWindow = ({ children }: { children: ReactNode }) => children;

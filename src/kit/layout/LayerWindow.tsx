import type { ReactNode } from 'react';

/** On phones the system looks after its windows. Browsers have a twin of this. */
export const LayerWindow = ({ children }: { children: ReactNode }) => children;

import type { ReactNode } from 'react';

/** Phones move the focus by themselves. Browsers have a twin of this. */
export const KeepFocus = ({ children }: { children: ReactNode }) => children;

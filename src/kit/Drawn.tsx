import { useEffect, useState, type ReactNode } from 'react';
import { logSlip } from '@/config/log';
import { drawingsAtHand, loadDrawings, type Drawings } from './drawings';

interface Props {
  children: (drawings: Drawings) => ReactNode;
}

/** Renders what needs icons or drawings. Browsers load those after the sign-in form, and show nothing until then. */
export function Drawn({ children }: Props) {
  const [drawings, setDrawings] = useState(drawingsAtHand);
  useEffect(() => {
    if (!drawings) loadDrawings().then(setDrawings, logSlip);
  }, [drawings]);
  return drawings ? children(drawings) : null;
}

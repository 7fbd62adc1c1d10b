import type { ComponentType } from 'react';
import type { SeasonKey } from '@/session/season';
import { HalloweenLogo, NavidadLogo, PatriasLogo } from './logos';
import { HalloweenMotif, NavidadMotif, PatriasMotif } from './motifs';

interface Season {
  accent: string;
  LogoDecoration: ComponentType<{ size: number; color?: string }>;
  HeaderMotif: ComponentType;
}

/** How each season decorates the logo and the home screen's header. */
export const SEASONS: Record<SeasonKey, Season> = {
  halloween: { accent: '#E8792B', LogoDecoration: HalloweenLogo, HeaderMotif: HalloweenMotif },
  patrias: { accent: '#DA121A', LogoDecoration: PatriasLogo, HeaderMotif: PatriasMotif },
  navidad: { accent: '#C62828', LogoDecoration: NavidadLogo, HeaderMotif: NavidadMotif },
};

import type { ComponentType } from 'react';
import { SEASON_RANGES, type SeasonKey } from '@/session/season';
import { HalloweenLogo, NavidadLogo, PatriasLogo } from './logos';
import { HalloweenMotif, NavidadMotif, PatriasMotif } from './motifs';

interface Season {
  key: SeasonKey;
  /** First and last day, as month and day: "10-24". */
  range: { start: string; end: string };
  accent: string;
  LogoDecoration: ComponentType<{ size: number; color?: string }>;
  HeaderMotif: ComponentType;
}

/** How each season decorates the logo and the home screen's header. */
export const SEASONS: Record<SeasonKey, Season> = {
  halloween: {
    key: 'halloween',
    range: SEASON_RANGES.halloween,
    accent: '#E8792B',
    LogoDecoration: HalloweenLogo,
    HeaderMotif: HalloweenMotif,
  },
  patrias: {
    key: 'patrias',
    range: SEASON_RANGES.patrias,
    accent: '#DA121A',
    LogoDecoration: PatriasLogo,
    HeaderMotif: PatriasMotif,
  },
  navidad: {
    key: 'navidad',
    range: SEASON_RANGES.navidad,
    accent: '#C62828',
    LogoDecoration: NavidadLogo,
    HeaderMotif: NavidadMotif,
  },
};

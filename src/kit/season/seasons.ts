import type { ComponentType } from 'react';
import { SEASON_RANGES, type SeasonKey } from '@/session/season';
import { HalloweenLogo, NavidadLogo, PatriasLogo } from './logos';
import { HalloweenMotif, NavidadMotif, PatriasMotif } from './motifs';

interface Season {
  key: SeasonKey;
  range: { start: string; end: string };
  accent: string;
  LogoDecoration: ComponentType<{ size: number; color?: string }>;
  HeaderMotif: ComponentType;
}

const season = (key: SeasonKey, look: Omit<Season, 'key' | 'range'>): Season => ({
  key,
  range: SEASON_RANGES[key],
  ...look,
});

export const SEASONS: Record<SeasonKey, Season> = {
  halloween: season('halloween', {
    accent: '#E8792B',
    LogoDecoration: HalloweenLogo,
    HeaderMotif: HalloweenMotif,
  }),
  patrias: season('patrias', { accent: '#DA121A', LogoDecoration: PatriasLogo, HeaderMotif: PatriasMotif }),
  navidad: season('navidad', { accent: '#C62828', LogoDecoration: NavidadLogo, HeaderMotif: NavidadMotif }),
};

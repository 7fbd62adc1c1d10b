import { createContext, useCallback, useContext, useEffect, useMemo, useRef, useState, type ReactNode } from 'react';
import { appVersionAPI } from '@/api/appVersion';
import { recordOf } from '@/api/refs';
import { STORAGE_KEYS } from '@/config';
import { logSlip } from '@/config/log';
import { panamaDateKey } from '@/i18n/format';
import { storage } from '@/platform/storage';
import { useAuth } from './session';
import { useForegroundCheck } from './useForegroundCheck';

/** In the order in which they are tried. */
export const SEASON_KEYS = ['halloween', 'patrias', 'navidad'] as const;
export type SeasonKey = (typeof SEASON_KEYS)[number];

/** First and last day, both included. */
export const SEASON_RANGES: Record<SeasonKey, { start: string; end: string }> = {
  halloween: { start: '10-24', end: '10-31' },
  patrias: { start: '11-01', end: '11-29' },
  navidad: { start: '12-01', end: '01-06' },
};

const isSeason = (mode: unknown): mode is SeasonKey => SEASON_KEYS.some((key) => key === mode);

export function seasonForDate(dayKey = panamaDateKey()): SeasonKey | null {
  const day = dayKey.slice(5, 10);
  if (day.length !== 5) return null;
  const holds = ({ start, end }: { start: string; end: string }) =>
    start <= end ? day >= start && day <= end : day >= start || day <= end; // the latter crosses New Year
  return SEASON_KEYS.find((key) => holds(SEASON_RANGES[key])) ?? null;
}

export function resolveSeason(mode?: string | null, dayKey = panamaDateKey()): SeasonKey | null {
  if (mode === 'off') return null;
  return isSeason(mode) ? mode : seasonForDate(dayKey);
}

/** A building follows the global mode unless it has set one of its own. */
export const effectiveSeasonMode = (global: string, building?: string | null): string =>
  building === 'auto' || building === 'off' || isSeason(building) ? building : global;

const SeasonContext = createContext<{
  /** The building's own mode, or else the global one. */
  mode: string;
  season: SeasonKey | null;
  /** Sets the global mode, as the server has it now. */
  follow: (global: string) => void;
}>({
  mode: 'auto',
  season: seasonForDate(),
  follow: () => undefined,
});
export const useSeason = () => useContext(SeasonContext);

/** At once, the request would delay those of the first screen. */
const AFTER_FIRST_SCREEN = { firstAfter: 1000 };

export function SeasonProvider({ children }: { children: ReactNode }) {
  const { user } = useAuth();
  const [global, setGlobal] = useState('auto');
  const answered = useRef(false);

  useEffect(() => {
    storage.get(STORAGE_KEYS.SEASON).then(
      (stored) => stored && !answered.current && setGlobal(stored),
      () => undefined,
    );
  }, []);

  const follow = useCallback((season: string) => {
    answered.current = true;
    setGlobal(season);
    storage.set(STORAGE_KEYS.SEASON, season).catch(() => undefined);
  }, []);
  useForegroundCheck(async () => {
    try {
      const { season } = await appVersionAPI.getPublic();
      if (season) follow(season);
    } catch (failure) {
      logSlip(failure); // the last known mode stays
    }
  }, AFTER_FIRST_SCREEN);

  const mode = effectiveSeasonMode(global, recordOf(user?.propertyId)?.settings?.season);
  const season = resolveSeason(mode);
  const value = useMemo(() => ({ mode, season, follow }), [mode, season, follow]);
  return <SeasonContext.Provider value={value}>{children}</SeasonContext.Provider>;
}

import type { SpaceUsageReport } from '@/api/stats';
import { withAlpha } from '@/config/color';
import { COLORS } from '@/config/theme';
import { MONTHS_SHORT_ES } from '@/kit/values/periods';

type Areas = SpaceUsageReport['areas'];

/** "2025-12" → "Dic 25" */
export function monthLabel(key: string): string {
  const [year, month] = key.split('-');
  return `${MONTHS_SHORT_ES[Number(month) - 1] ?? ''} ${year.slice(-2)}`;
}

/** The busiest month of any area, against which the others are tinted. */
export const maximumOf = (areas: Areas) => Math.max(1, ...areas.flatMap(({ months }) => Object.values(months)));

export const tintOf = (count: number, maximum: number): string | undefined =>
  count > 0 ? withAlpha(COLORS.accent, 0.12 + (0.55 * count) / maximum) : undefined;

/** Readable on that tint: only the brightest cells take dark figures. */
export const inkOf = (count: number, maximum: number): string => {
  if (count === 0) return COLORS.textTertiary;
  return count / maximum > 0.95 ? COLORS.onAccent : COLORS.white;
};

export const totalHours = (areas: Areas) => Math.round(areas.reduce((sum, { hours }) => sum + hours, 0));

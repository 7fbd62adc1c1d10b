import { patrolAPI, type ControlPoint, type PatrolRound, type PointScan } from '@/api/patrol';
import type { Ref } from '@/api/records';
import { idOf, recordOf } from '@/api/refs';
import { COLORS } from '@/config/theme';
import { text } from '@/i18n/text';

/** How many points a round has, how many of them were scanned, and how many incidents were reported. */
export const countsOf = ({ scannedPoints, expectedPoints, incidents }: PatrolRound) => ({
  scanned: scannedPoints?.length ?? 0,
  total: expectedPoints?.length ?? 0,
  incidents: incidents?.length ?? 0,
});

export interface Stop {
  id: string;
  name: string;
  point?: ControlPoint;
  /** The point's scan as the server received it: the first, should there be two. */
  scan?: PointScan;
}

/** The points of a round in their order. One that the server sends as a mere id is named by its position. */
export const stopsOf = ({ expectedPoints = [], scannedPoints = [] }: PatrolRound): Stop[] =>
  expectedPoints.map((ref: Ref<ControlPoint>, at) => {
    const id = idOf(ref);
    const point = recordOf(ref);
    return {
      id,
      point,
      name: point?.name ?? text('patrol:active.pointFallback', { n: at + 1 }),
      scan: scannedPoints.find(({ pointId }) => idOf(pointId) === id),
    };
  });

/** "2h 15m", up to now while the round runs. Never negative, even if the phone's clock is a little slow. */
export function durationOf({ startedAt, completedAt }: PatrolRound, isLong = false): string {
  const passed = Date.parse(completedAt ?? new Date().toISOString()) - Date.parse(startedAt);
  const minutes = Math.max(0, Math.floor(passed / 60_000));
  const [h, m] = [Math.floor(minutes / 60), minutes % 60];
  if (h > 0) return text('patrol:duration.hoursMinutes', { h, m });
  return text(isLong ? 'patrol:duration.minutesLong' : 'patrol:duration.minutes', { m });
}

export const activeRound = async (): Promise<PatrolRound | null> => (await patrolAPI.getActiveRound()).round ?? null;

const COLOR_OF: Record<string, string> = { COMPLETED: COLORS.success, INCOMPLETE: COLORS.warning };
/** The colour of a round's progress bar and icon. */
export const colorOf = (status: string) => COLOR_OF[status] ?? COLORS.accent;

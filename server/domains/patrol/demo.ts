/*
 * Builds sample patrol rounds by replaying a fixed timetable backwards from the demo's clock. For
 * each start time a `Walk` from `EVENTS`, or an empty one, tells what went differently, and
 * `round` turns it into a stored round with scans, status and times. Routes are looked up by name
 * and their points by id, so both tables must hold their demo rows.
 */
import { picture, type Demo } from '../../demo';
import { addDays, instantAt, MINUTE, newId, type New } from '../../domain';
import { asExpected, pointTable, routeTable } from './points';
import type { StoredRound } from './rounds';

/** Findings at control points, by their position in the route. */
type Found = Record<number, { notes: string; severity: 'LOW' | 'MEDIUM' | 'HIGH' }>;
/**
 * Stop numbers count from 0 along the route. For 'Ronda nocturna', `missed: [2, 3]` therefore
 * skips the two rooftops.
 */
interface Walk {
  /** Stops that nobody reached. */
  missed?: number[];
  /** From this stop on, the guard's phone was offline: the scans arrived half an hour later. */
  offlineFrom?: number;
  found?: Found;
  /**
   * The id and the time of reporting are added by `round`, 17 minutes after the start.
   */
  incidents?: Pick<StoredRound['incidents'][number], 'severity' | 'description' | 'location'>[];
  notes?: string;
}

/** Rounds with something special, by how many nights ago and at what time they began. */
const EVENTS: Record<string, Walk> = {
  '1 22:05': { found: { 4: { notes: 'Dos luces fundidas en el nivel B2.', severity: 'LOW' } } },
  '1 02:05': {
    missed: [2, 3],
    incidents: [
      { severity: 'HIGH', description: 'Fuga de agua junto a la bomba 2. Se cerró la llave.', location: 'Sótano 1' },
    ],
    notes: 'Ronda interrumpida por la fuga del sótano.',
  },
  '2 00:05': { offlineFrom: 4 },
  '3 04:05': { missed: [5] },
  '4 22:05': {
    found: { 1: { notes: 'La reja de la piscina estaba sin llave.', severity: 'MEDIUM' } },
    incidents: [{ severity: 'LOW', description: 'Música alta en la terraza. Se pidió bajarla.', location: 'Piso 1' }],
  },
  '5 02:05': { offlineFrom: 2, found: { 3: { notes: 'Puerta de la azotea abierta.', severity: 'HIGH' } } },
};
/**
 * The keys of `EVENTS` must use these exact strings, after a number from 1 to `NIGHTS`; any other
 * key would simply never be looked up.
 */
const NIGHT = ['22:05', '00:05', '02:05', '04:05'];
const NIGHTS = 7;

/** A photo of a lamp over a doorway. `light` varies it for each control point. */
const atNight = (light: number) =>
  picture(320, 212, (x, y) => {
    const isDoor = x > 0.4 && x < 0.62 && y > 0.35 && y < 0.9;
    // Fades evenly with the distance from the lamp and is cut off at 0. It reaches 0 at about 0.67
    // for `light` 0, but already at 0.4 for 5.
    const glow = Math.max(0, 1 - Math.hypot(x - 0.51, (y - 0.22) * 0.8) * (1.5 + light * 0.2));
    const shade = isDoor ? 0.45 : y > 0.9 ? 0.7 : 1;
    // Even at full glow, `light` 5 gives 224, 218 and 194, so the colours stay within 255.
    return [24 + 200 * glow * shade, 28 + (150 + light * 8) * glow * shade, 44 + (60 + light * 18) * glow * shade].map(
      Math.round,
    ) as [number, number, number];
  });

/** A week of rounds, four each night and one every morning, and one that is under way. */
export function demoRounds({ store, clock, uploads, building, people }: Demo): New<StoredRound>[] {
  const points = store.table(pointTable);
  // Six, because the longest route walked here has six stops and each scan takes the photo at its
  // stop's index.
  const photos = Array.from({ length: 6 }, (_, at) => uploads.keep(() => atNight(at), `punto-${at + 1}.png`).url);

  // `reached` is the number of stops visited so far; the default of Infinity means that the round
  // was walked to its end.
  const round = (routeName: string, guardId: string, start: number, walk: Walk = {}, reached = Infinity) => {
    const route = store.table(routeTable).find(({ name }) => name === routeName)!;
    const at = (minutes: number) => new Date(start + minutes * MINUTE).toISOString();
    const { missed = [], offlineFrom = Infinity, found = {}, incidents = [], notes } = walk;
    const expectedPoints = route.controlPoints.map((id) => asExpected(points.get(id)!));
    const isRunning = reached < expectedPoints.length;
    const scannedPoints = expectedPoints.flatMap(({ _id }, stop) => {
      if (missed.includes(stop) || stop >= reached) return [];
      // A late scan keeps the phone's time and differs in the server's: stop 4 is scanned at
      // minute 24 and arrives at minute 55.
      const isLate = stop >= offlineFrom;
      return {
        pointId: _id,
        status: found[stop] ? ('NOVEDAD' as const) : ('OK' as const),
        ...found[stop],
        photoUrl: photos[stop],
        clientTimestamp: at(4 + stop * 5),
        scannedAt: at(4 + stop * 5),
        serverTimestamp: at((isLate ? 35 : 4) + stop * 5),
        syncedLate: isLate,
      };
    });
    // A round under way has no end. Six stops otherwise end at minute 38, or at minute 70 after an
    // offline stretch, which is later than the last delayed scan at minute 60.
    return {
      propertyId: building._id,
      guardId,
      routeId: route._id,
      assignedRole: 'SECURITY' as const,
      status: isRunning ? ('IN_PROGRESS' as const) : missed.length ? ('INCOMPLETE' as const) : ('COMPLETED' as const),
      startedAt: at(0),
      completedAt: isRunning ? undefined : at((offlineFrom < Infinity ? 40 : 8) + expectedPoints.length * 5),
      expectedPoints,
      scannedPoints,
      incidents: incidents.map((each) => ({ ...each, _id: newId(), reportedAt: at(17) })),
      notes,
      createdAt: at(0),
    };
  };

  // Counts from 7 down to 1, so that the oldest night comes first.
  const walked = Array.from({ length: NIGHTS }, (_, at) => NIGHTS - at).flatMap((nightsAgo) => {
    const evening = clock.day(-nightsAgo);
    const morning = addDays(evening, 1);
    const guard = nightsAgo % 3 ? people.guard2 : people.guard;
    return [
      ...NIGHT.map((time) => {
        // Comparing strings works because the times are zero-padded: '22:05' falls on the evening
        // itself, '02:05' on the following day.
        const start = Date.parse(instantAt(time > '12:00' ? evening : morning, time));
        return round('Ronda nocturna', guard._id, start, EVENTS[`${nightsAgo} ${time}`]);
      }),
      round('Apertura', people.guard._id, Date.parse(instantAt(morning, '06:10'))),
    ];
  });
  // Drops timetable rounds that lie in the future or ended less than half an hour ago, so none
  // overlaps the one under way. That one began 18 minutes ago: its three scans fall at minutes 4,
  // 9 and 14, and the fourth would be due at 19.
  return [
    ...walked.filter(({ completedAt }) => completedAt! < clock.iso(-30 * MINUTE)),
    round('Ronda nocturna', people.guard2._id, clock.now() - 18 * MINUTE, {}, 3),
  ];
}

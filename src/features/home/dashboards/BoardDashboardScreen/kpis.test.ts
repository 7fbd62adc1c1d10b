/*
 * Checks the tone and the lines that `kpisOf` derives from a summary, first for buildings with
 * nothing to report and then at the limits where a tone changes. The cases of the second test are
 * laid over `quiet`, so one group of figures varies at a time.
 */
import type { BoardSummary } from '@/api/stats';
import type { Translate } from '@/i18n/text';
import { kpisOf } from './kpis';

/**
 * Puts the key and its values in one string, so a test sees both: `deltaUnitsUp` with n 3 reads
 * 'kpis.deltaUnitsUp 3'.
 */
const t: Translate<'board'> = (key, values = {}) => [key, ...Object.values(values)].join(' ');

/**
 * The average of 12 days is above the limit of 7 on purpose of the check: with no open report, the
 * tone must still be 'ok'.
 */
const quiet: BoardSummary = {
  morosidad: null,
  reportes: { open: 0, avgOpenDays: 12, closedThisMonth: 0 },
  comunicados: null,
  certificaciones: { dueSoon: 0, expired: 0, items: [] },
  finanzas: null,
  reservas: { thisMonth: 0, topSpaces: [] },
  expedientes: { enVotacion: 0 },
};
const debt = (unitsWithDebt: number, deltaUnits: number | null) => ({
  morosidad: { total: 10, unitsWithDebt, deltaUnits, periodLabel: 'marzo' },
});

test.each([quiet, {}, [] as object])('a building without figures raises no alarm: %j', (summary) => {
  const kpis = kpisOf(summary, t);
  // The tones stand in the order in which `kpisOf` lists its figures, so reordering them there
  // changes this string and the index 4 below.
  expect(kpis.map(({ tone }) => tone).join(' ')).toBe('neutral ok neutral ok neutral neutral ok');
  expect(kpis[4]).toMatchObject({ value: '—', opens: { route: 'FinancialReport' } });
  // With no statement there is no id to hand over, and the route must come without params.
  expect(kpis[4].opens).not.toHaveProperty('params');
});

// Pairs of rows sit on both sides of a limit: 7 days against 7.5, and 70 percent read against 69.
test.each<[string, Partial<BoardSummary>, string, string]>([
  ['kpis.morosidad', debt(0, 3), 'ok', 'kpis.deltaUnitsUp 3'],
  ['kpis.morosidad', debt(4, 3), 'danger', 'kpis.deltaUnitsUp 3'],
  ['kpis.morosidad', debt(4, -2), 'warn', 'kpis.deltaUnitsDown -2'],
  ['kpis.morosidad', debt(4, 0), 'warn', 'kpis.deltaUnitsSame'],
  ['kpis.morosidad', debt(4, null), 'warn', 'kpis.period marzo'],
  ['kpis.reportes', { reportes: { open: 3, avgOpenDays: 7, closedThisMonth: 0 } }, 'warn', 'kpis.avgOpenDays 7'],
  ['kpis.reportes', { reportes: { open: 3, avgOpenDays: 7.5, closedThisMonth: 0 } }, 'danger', 'kpis.avgOpenDays 7.5'],
  ['kpis.comunicados', { comunicados: { readPct: 70, title: 'Agua' } }, 'ok', 'kpis.lastSent Agua'],
  ['kpis.comunicados', { comunicados: { readPct: 69, title: 'Agua' } }, 'warn', 'kpis.lastSent Agua'],
  [
    'kpis.certificaciones',
    { certificaciones: { dueSoon: 3, expired: 1, items: [{ name: 'Gas' }, { name: 'Agua' }, { name: 'Luz' }] } },
    'danger',
    'Agua',
  ],
  ['kpis.expedientes', { expedientes: { enVotacion: 1 } }, 'warn', 'kpis.enVotacion 1'],
])('%s of %j is %s', (title, figures, tone, lastLine) => {
  const kpi = kpisOf({ ...quiet, ...figures }, t).find((each) => each.title === title);
  expect(kpi?.tone).toBe(tone);
  expect(kpi?.lines).toContain(lastLine);
  // 'Luz' is the third certificate, and the card names two at most.
  expect(kpi?.lines).not.toContain('Luz');
});

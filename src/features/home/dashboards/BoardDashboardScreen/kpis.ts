/*
 * Turns the board's summary into seven cards' worth of data: value, lines, tone and the screen to
 * open. `kpisOf` fills absent groups with zeros and passes the result through one function per
 * figure, in the order of display. Debt, broadcasts and finances have no zero default, because
 * nothing published differs from a zero; they show a dash and a neutral tone instead. All texts
 * are translated here except the titles, which remain keys.
 */
import type { BoardSummary } from '@/api/stats';
import { formatCurrency } from '@/i18n/format';
import type { TextKey, Translate } from '@/i18n/text';
import type { IconName } from '@/kit/Icon';
import type { Opens } from '@/kit/routing/openRoute';
import { periodLabel, periodLabelShort } from '@/kit/values/periods';

/**
 * 'neutral' makes no judgement: it marks figures with nothing to judge yet, and bookings, where a
 * count is neither good nor bad.
 */
export type Tone = 'ok' | 'warn' | 'danger' | 'neutral';

export interface Kpi {
  /**
   * Stays a key, since it also identifies the card in the list.
   */
  title: TextKey<'board'>;
  icon: IconName;
  value: string | number;
  lines: string[];
  tone: Tone;
  /** The screen behind the figure, if there is one. */
  opens?: Opens<'route'>;
}

type T = Translate<'board'>;
const NONE = '—';

/**
 * Spread under the summary one level deep: a group that is present replaces its default whole, so
 * its own missing fields are not filled in. Lists such as `items` get their defaults in the
 * functions that read them.
 */
const NOTHING: BoardSummary = {
  reservas: { thisMonth: 0 },
  reportes: { open: 0, closedThisMonth: 0, avgOpenDays: 0 },
  certificaciones: { expired: 0, dueSoon: 0 },
  expedientes: { enVotacion: 0 },
};

/** The month in seven figures, each with its traffic light. */
export const kpisOf = (summary: Partial<BoardSummary>, t: T): Kpi[] =>
  [debt, reports, broadcasts, certifications, finances, bookings, cases].map((kpi) =>
    kpi({ ...NOTHING, ...summary }, t),
  );

function debt({ morosidad }: BoardSummary, t: T): Kpi {
  const card = {
    title: 'kpis.morosidad',
    icon: 'wallet',
    opens: { route: 'AccountStatements' },
  } satisfies Partial<Kpi>;
  // `satisfies` above keeps the literal types of title and route, so that the spread still fits
  // `Kpi`.
  if (!morosidad) return { ...card, value: NONE, lines: [t('kpis.noStatement')], tone: 'neutral' };

  const { total, unitsWithDebt, deltaUnits, periodLabel: period } = morosidad;
  // An unknown change counts as not worse: 4 units in debt with a null delta give 'warn', and with
  // a delta of 3 'danger'.
  const worse = (deltaUnits ?? 0) > 0;
  // The null check comes before the one for 0, so "no earlier figure" is not shown as "unchanged";
  // it names the period instead. A fall passes its sign along: -2 arrives in the text as -2.
  const change = () => {
    if (deltaUnits === null || deltaUnits === undefined) return t('kpis.period', { period });
    if (deltaUnits === 0) return t('kpis.deltaUnitsSame');
    return t(worse ? 'kpis.deltaUnitsUp' : 'kpis.deltaUnitsDown', { n: deltaUnits });
  };
  // No unit in debt is 'ok' whatever the change was, so this is tested before `worse`.
  return {
    ...card,
    value: formatCurrency(total),
    lines: [t('kpis.unitsWithDebt', { n: unitsWithDebt }), change()],
    tone: unitsWithDebt === 0 ? 'ok' : worse ? 'danger' : 'warn',
  };
}

/**
 * The average counts only while something is open, and the limit itself still passes: 7 days give
 * 'warn', 7.5 give 'danger'. With no `opens`, this card cannot be pressed.
 */
const reports = ({ reportes: { open, avgOpenDays, closedThisMonth } }: BoardSummary, t: T): Kpi => ({
  title: 'kpis.reportes',
  icon: 'triangle-alert',
  value: open,
  lines: [
    t('kpis.openReports', { n: open }),
    t('kpis.avgOpenDays', { n: avgOpenDays }),
    t('kpis.closedThisMonth', { n: closedThisMonth }),
  ],
  tone: open === 0 ? 'ok' : avgOpenDays > 7 ? 'danger' : 'warn',
});

function broadcasts({ comunicados }: BoardSummary, t: T): Kpi {
  const card = {
    title: 'kpis.comunicados',
    icon: 'megaphone',
    opens: { route: 'SentBroadcasts' },
  } satisfies Partial<Kpi>;
  if (!comunicados) return { ...card, value: NONE, lines: [t('kpis.noBroadcast')], tone: 'neutral' };

  const { readPct, title } = comunicados;
  // 70 percent read is enough for 'ok'; 69 gives 'warn'.
  return {
    ...card,
    value: `${readPct}%`,
    lines: [t('kpis.readPct', { pct: readPct }), t('kpis.lastSent', { title })],
    tone: readPct >= 70 ? 'ok' : 'warn',
  };
}

function certifications({ certificaciones: { dueSoon, expired, items = [] } }: BoardSummary, t: T): Kpi {
  // With 3 due soon, 1 expired and the items Gas, Agua and Luz, this makes four lines: both
  // counts, Gas and Agua. The expired count is left out at 0.
  const due = [
    t('kpis.dueSoon', { n: dueSoon }),
    ...(expired > 0 ? [t('kpis.expired', { n: expired })] : []),
    ...items.slice(0, 2).map(({ name }) => name),
  ];
  // Expired outranks due soon in the tone: the same example is 'danger', not 'warn'.
  return {
    title: 'kpis.certificaciones',
    icon: 'shield-check',
    value: dueSoon,
    lines: dueSoon > 0 ? due : [t('kpis.allCurrent')],
    tone: expired > 0 ? 'danger' : dueSoon > 0 ? 'warn' : 'ok',
    opens: { route: 'Certifications' },
  };
}

function finances({ finanzas }: BoardSummary, t: T): Kpi {
  const card = { title: 'kpis.finanzas', icon: 'chart-column' } satisfies Partial<Kpi>;
  // Both results open the same screen, but just the one with a published statement can say which
  // statement to show.
  const route = 'FinancialReport';
  if (!finanzas) {
    return { ...card, value: NONE, lines: [t('kpis.noFinancial')], tone: 'neutral', opens: { route } };
  }
  const { closingMonth, year, statementId } = finanzas;
  return {
    ...card,
    value: periodLabelShort(closingMonth, year),
    lines: [t('kpis.lastPublished', { period: periodLabel(closingMonth, year) })],
    tone: 'ok',
    opens: { route, params: { statementId } },
  };
}

/**
 * `slice(0, 1).map` yields one line or none, so an empty list needs no check of its own.
 */
const bookings = ({ reservas: { thisMonth, topSpaces = [] } }: BoardSummary, t: T): Kpi => ({
  title: 'kpis.reservas',
  icon: 'calendar',
  value: thisMonth,
  lines: [
    t('kpis.thisMonth', { n: thisMonth }),
    ...topSpaces.slice(0, 1).map(({ name }) => t('kpis.topSpace', { name })),
  ],
  tone: 'neutral',
  opens: { route: 'BoardSpaceUsage' },
});

/**
 * Open votes ask for action, hence 'warn' from the first one on.
 */
const cases = ({ expedientes: { enVotacion } }: BoardSummary, t: T): Kpi => ({
  title: 'kpis.expedientes',
  icon: 'gavel',
  value: enVotacion,
  lines: [enVotacion > 0 ? t('kpis.enVotacion', { n: enVotacion }) : t('kpis.noVotes')],
  tone: enVotacion > 0 ? 'warn' : 'ok',
  opens: { route: 'ExpedienteList' },
});

/*
 * Turns the server's cases into what the inbox shows: tones and colours, counts per filter, the
 * list in its chosen order, short days and a link for writing a message. One predicate decides for
 * counts and list alike, so a filter's number matches the cases it shows. The functions keep no
 * state and leave their input as it was.
 */
import type { MailCase } from '@/api/mail';
import { COLORS } from '@/config/theme';
import { formatDate } from '@/i18n/format';

type Urgency = MailCase['urgencia'];

export const URGENCY_TONES = { alta: 'danger', media: 'warning', baja: 'info' } as const satisfies Record<
  Urgency,
  string
>;
const CASE_TYPE_COLORS: Record<MailCase['tipo'], string> = {
  action: COLORS.accent,
  progress: COLORS.info,
  done: COLORS.success,
  noise: COLORS.textSecondary,
};

/**
 * Looks at own keys only, so that an inherited name such as "toString" is not taken for an
 * urgency. A missing or unknown value becomes "media".
 */
export const urgOf = ({ urgencia }: { urgencia?: string }): Urgency =>
  urgencia && Object.hasOwn(URGENCY_TONES, urgencia) ? (urgencia as Urgency) : 'media';

export const tipoColor = ({ tipo }: { tipo?: string }): string =>
  tipo && Object.hasOwn(CASE_TYPE_COLORS, tipo) ? CASE_TYPE_COLORS[tipo as MailCase['tipo']] : COLORS.accent;

/**
 * Gives the filter chips their order and the CaseFilter type its values. A new entry also needs a
 * counter in countCases and a label in the catalog.
 */
export const CASE_FILTERS = ['todos', 'action', 'progress', 'done', 'noise', 'archivados'] as const;
export type CaseFilter = (typeof CASE_FILTERS)[number];
export type CaseOrder = 'prioridad' | 'fecha';

const fits = (each: MailCase, filter: CaseFilter) =>
  filter === 'archivados' ? !!each.archived : !each.archived && (filter === 'todos' || each.tipo === filter);

/** The number of cases under each filter, and of urgent ones. */
export function countCases(cases: readonly MailCase[]) {
  const counts = { todos: 0, action: 0, progress: 0, done: 0, noise: 0, archivados: 0, alta: 0 };
  for (const each of cases) {
    for (const filter of CASE_FILTERS) if (fits(each, filter)) counts[filter]++;
    // Urgency is no filter, so it is counted apart, again without archived cases.
    if (!each.archived && each.urgencia === 'alta') counts.alta++;
  }
  return counts;
}

export function casesToShow(cases: readonly MailCase[], filter: CaseFilter, order: CaseOrder): MailCase[] {
  const shown = cases.filter((each) => fits(each, filter));
  // Sorting in place is harmless to the caller, because filter has made a new array. Newest comes
  // first; "prioridad" keeps the order in which the cases arrived.
  return order === 'fecha' ? shown.sort((one, other) => Date.parse(other.fechaMax) - Date.parse(one.fechaMax)) : shown;
}

/** "4 ene"; what can't be read as a day stays as it came. */
export const fmtDay = (day: string) => formatDate(day, { day: 'numeric', month: 'short' }) || day;

interface Draft {
  to: string;
  subject: string;
  body: string;
}

/** The address of Gmail's page for a new message, filled with the draft. */
export function composeAddress(mailbox: string | undefined, { to, subject, body }: Draft): string {
  // Each part is encoded on its own, so that an "&" in the subject can't start another parameter.
  // A missing mailbox leaves authuser empty.
  const [user, ...parts] = [mailbox ?? '', to, subject, body].map(encodeURIComponent);
  return `https://mail.google.com/mail/?authuser=${user}&view=cm&fs=1&tf=1&to=${parts[0]}&su=${parts[1]}&body=${parts[2]}`;
}

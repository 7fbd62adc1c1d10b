import type { Certification, CertificationStatus } from '@/api/certifications';
import { formatDate } from '@/i18n/format';
import { toDateKey } from '@/kit/values/dateKey';
import type { Tone } from '@/kit/values/status';

/** "3 mar 2027". A day may come as its midnight in UTC, when it is still the day before in Panama. */
export const formatDueDate = (day?: string) =>
  formatDate(day?.slice(0, 10), { day: 'numeric', month: 'short', year: 'numeric' });

/** The most urgent first: lists are sorted by this order. */
const TONES: Record<CertificationStatus, Tone> = {
  VENCIDO: 'danger',
  POR_VENCER: 'warning',
  SIN_DATOS: 'neutral',
  VIGENTE: 'success',
};
const ORDER = Object.keys(TONES);

export const toneOf = ({ status }: Certification): Tone => TONES[status];

/** What is most urgent first, then by name. */
export const byUrgency = (all: readonly Certification[]): Certification[] =>
  [...all].sort((a, b) => ORDER.indexOf(a.status) - ORDER.indexOf(b.status) || a.name.localeCompare(b.name));

/** A certification as the form's fields hold it. */
export interface CertificationForm {
  name: string;
  periodicityMonths: number | null;
  leadMonths: number | null;
  hasDate: boolean;
  /** Kept while the switch is off. */
  day: string;
  inProgress: boolean;
  note: string;
}

export const formOf = (record?: Certification): CertificationForm => ({
  name: record?.name ?? '',
  periodicityMonths: record?.periodicityMonths ?? 12,
  leadMonths: record?.leadMonths ?? 2,
  hasDate: !!record?.lastCertifiedAt,
  day: record?.lastCertifiedAt?.slice(0, 10) || toDateKey(),
  inProgress: record?.inProgress ?? false,
  note: record?.note ?? '',
});

/** What the server takes when a certification is created. */
export const basicsOf = ({ name, periodicityMonths, leadMonths }: CertificationForm) => ({
  name: name.trim(),
  periodicityMonths: periodicityMonths ?? 0,
  leadMonths: leadMonths ?? 0,
});

/** What it takes only in a later change. */
export const detailsOf = ({ hasDate, day, inProgress, note }: CertificationForm) => ({
  lastCertifiedAt: hasDate ? day : null,
  inProgress,
  note: note.trim(),
});

/** As the server counts: 31 January and one month is 3 March, since February is too short. */
export function nextDueAfter(day: string, months: number): string {
  const [year, month, date] = day.split('-').map(Number);
  return new Date(Date.UTC(year, month - 1 + months, date)).toISOString().slice(0, 10);
}

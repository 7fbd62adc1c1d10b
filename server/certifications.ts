/*
 * Keeps a building's periodic certifications and works out, at each request, when the next one is
 * due and how it stands today. Only the last date, the period and the lead time are stored; the
 * route passes each record through `standingOf`, so a standing changes with the server's clock and
 * without any write.
 */
import { domain, only, table } from './domain';
import type { Clock } from './clock';

export interface StoredCertification {
  _id: string;
  propertyId: string;
  name: string;
  periodicityMonths: number;
  /** How long before the due date the building is warned. */
  leadMonths: number;
  /** A day. */
  lastCertifiedAt?: string | null;
  inProgress?: boolean;
}

export const certificationTable = table<StoredCertification>('certifications', ({ building, clock }) => {
  // Counting in days back from today keeps the standings steady: 380 days against 12 months is
  // overdue, 335 falls within the two months of warning, and the other two are current.
  const certified = (name: string, periodicityMonths: number, daysAgo: number) => ({
    propertyId: building._id,
    name,
    periodicityMonths,
    leadMonths: 2,
    lastCertifiedAt: clock.day(-daysAgo),
  });
  return [
    certified('Ascensores', 12, 335),
    certified('Sistema contra incendios', 12, 380),
    certified('Planta eléctrica', 6, 20),
    certified('Gas', 24, 200),
  ];
});

const addMonths = (day: string, months: number) => {
  const date = new Date(`${day}T12:00:00Z`);
  const wanted = date.getUTCDate();
  // Months may be negative, as the warning date needs; the Date rolls over into the neighboring
  // year by itself.
  date.setUTCMonth(date.getUTCMonth() + months);
  if (date.getUTCDate() !== wanted) date.setUTCDate(0); // 31 January and a month: the end of February
  return date.toISOString().slice(0, 10);
};

/** With its due date and its standing today. */
export function standingOf(
  each: StoredCertification,
  clock: Clock,
): StoredCertification & { status: string; nextDueAt?: string } {
  if (!each.lastCertifiedAt) return { ...each, status: 'SIN_DATOS' };
  const nextDueAt = addMonths(each.lastCertifiedAt, each.periodicityMonths);
  const today = clock.day();
  // Keys like "2026-03-10" sort as text in date order. Due on 2026-05-10 with a lead of 2, it
  // warns from 2026-03-10 on.
  const soon = addMonths(nextDueAt, -each.leadMonths) <= today ? 'POR_VENCER' : 'VIGENTE';
  // An overdue record passes the warning test too, so this check must win. On the due day itself
  // it is not yet overdue.
  return { ...each, nextDueAt, status: nextDueAt < today ? 'VENCIDO' : soon };
}

export const certifications = domain(({ store, clock }) => ({
  'GET /certifications': only(['ADMIN', 'BOARD', 'SUPER_ADMIN', 'OWNER'], ({ user }) => ({
    certifications: store
      .table(certificationTable)
      .of(user.propertyId)
      .map((each) => standingOf(each, clock)),
  })),
}));

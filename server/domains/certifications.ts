import type { Certification } from '../../src/api/certifications';
import { addMonths, domain, only, table, type Clock, type Stored } from '../domain';

export type StoredCertification = Stored<Omit<Certification, 'status' | 'nextDueAt'>> & { propertyId: string };

export const certificationTable = table<StoredCertification>(({ building, clock }) => {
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

/** With its due date and its standing today. */
export function standingOf(each: StoredCertification, clock: Clock): Certification {
  if (!each.lastCertifiedAt) return { ...each, status: 'SIN_DATOS' };
  const nextDueAt = addMonths(each.lastCertifiedAt, each.periodicityMonths);
  const today = clock.day();
  const soon = addMonths(nextDueAt, -each.leadMonths) <= today ? 'POR_VENCER' : 'VIGENTE';
  return { ...each, nextDueAt, status: nextDueAt < today ? 'VENCIDO' : soon };
}

export const certifications = domain(({ store, clock }) => {
  const certifications = store.table(certificationTable);
  return {
    'GET /certifications': only(['ADMIN', 'BOARD', 'SUPER_ADMIN', 'OWNER'], ({ user }) => ({
      certifications: certifications.of(user.propertyId).map((each) => standingOf(each, clock)),
    })),
  };
});

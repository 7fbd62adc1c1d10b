/*
 * Keeps a building's certifications, such as those for lifts or gas, and works out when each must
 * be renewed. Only the last date, the interval and the warning time are stored; due date and
 * status are computed for each answer, so they change with the day without any job updating them.
 * Managers add, change and delete certifications and attach the scanned paper, while reading asks
 * for no special role. Replacing or deleting a certification also removes its former file from the
 * uploads.
 */
import type { Certification } from '@/api/certifications';
import { document } from '../demo';
import {
  addMonths,
  anyText,
  changes,
  dayKey,
  domain,
  fail,
  flag,
  MANAGERS,
  onlyRole,
  orNull,
  scanTypeOf,
  table,
  text,
  whole,
  type Clock,
  type New,
  type Stored,
} from '../domain';

/**
 * The due date and the status are left out because a stored status would be wrong as soon as the
 * day changes.
 */
type StoredCertification = Stored<Omit<Certification, 'status' | 'nextDueAt'>> & { propertyId: string };

export const certificationTable = table<StoredCertification>(({ building, clock, uploads }) => {
  // Sample dates count back from the server's clock, so the examples keep their statuses whenever
  // the server starts. Null stands for never certified.
  const certified = (
    name: string,
    periodicityMonths: number,
    daysAgo: number | null,
    more: Partial<StoredCertification> = {},
  ): New<StoredCertification> => ({
    propertyId: building._id,
    name,
    periodicityMonths,
    leadMonths: 2,
    lastCertifiedAt: daysAgo === null ? null : clock.day(-daysAgo),
    inProgress: false,
    note: '',
    ...more,
  });
  const paper = (line: string) => ({ fileUrl: uploads.keep(document(line), 'certificado.pdf').url, fileType: 'pdf' });
  // Together these show every status: the lifts are due in about a month, the fire system is
  // overdue, the power plant is valid and the lightning rod has no date.
  return [
    certified('Ascensores', 12, 335, {
      note: 'Ascensores del Istmo, certificado 2214',
      ...paper('Ascensores: conforme'),
    }),
    certified('Sistema contra incendios', 12, 380),
    certified('Planta eléctrica', 6, 20),
    certified('Gas', 24, 200, paper('Instalacion de gas: conforme')),
    certified('Alarma de incendio', 12, 350, { inProgress: true, note: 'Visita técnica pedida a Bomberos.' }),
    certified('Pararrayos', 36, null),
  ];
});

/** 31 August plus six months is 3 March, not the end of February: the app's form counts the same way. */
function dueAfter(day: string, months: number): string {
  // `Date.UTC` counts months from 0 and carries any excess into the next year: 2025-11-15 plus 6
  // gives month 16 of 2025, which is 15 May 2026.
  const [year, month, date] = day.split('-').map(Number);
  return new Date(Date.UTC(year, month - 1 + months, date)).toISOString().slice(0, 10);
}

/** A certification as the app sees it, with its due date and its status today. */
export function standingOf(each: StoredCertification, clock: Clock): Certification {
  if (!each.lastCertifiedAt) return { ...each, status: 'SIN_DATOS' };
  const nextDueAt = dueAfter(each.lastCertifiedAt, each.periodicityMonths);
  const today = clock.day();
  // The warning begins on the day itself: due on 11 May with 2 months ahead, it shows from 11
  // March on.
  const soon = addMonths(nextDueAt, -each.leadMonths) <= today ? 'POR_VENCER' : 'VIGENTE';
  // Being overdue wins over the warning. On the due day itself a certification isn't overdue yet.
  return { ...each, nextDueAt, status: nextDueAt < today ? 'VENCIDO' : soon };
}

/**
 * PATCH checks just what was sent. POST runs the checks of the name and both numbers on the body
 * once more, so that none of these can be left out of a new certification.
 */
const FIELDS = {
  name: (value: unknown) => text(value, 'nombre', 200),
  periodicityMonths: (value: unknown) => whole(value, 'periodicidad', { min: 1, max: 999 }),
  leadMonths: (value: unknown) => whole(value, 'meses de aviso', { min: 0, max: 99 }),
  lastCertifiedAt: orNull(dayKey),
  inProgress: flag,
  note: anyText,
};

export const certifications = domain(({ store, clock, uploads }) => {
  const certifications = store.table(certificationTable);
  const answer = (each: StoredCertification) => ({ certification: standingOf(each, clock) });
  return {
    'GET /certifications': ({ user }) => ({
      certifications: certifications.of(user.propertyId).map((each) => standingOf(each, clock)),
    }),
    'POST /certifications': onlyRole(MANAGERS, ({ user, body }) =>
      answer(
        certifications.add({
          ...changes<StoredCertification>(body, FIELDS),
          propertyId: user.propertyId,
          name: FIELDS.name(body.name),
          periodicityMonths: FIELDS.periodicityMonths(body.periodicityMonths),
          leadMonths: FIELDS.leadMonths(body.leadMonths),
        }),
      ),
    ),
    'PATCH /certifications/:id': onlyRole(MANAGERS, ({ user, params, body }) => {
      const certification = certifications.need(params.id, user);
      return answer(certifications.change(certification, changes(body, FIELDS)));
    }),
    'POST /certifications/:id/file': onlyRole(MANAGERS, ({ user, params, file }) => {
      const certification = certifications.need(params.id, user);
      const sent = file('file', 'image', 'pdf') ?? fail(400, 'Adjunta el certificado.', 'FILE_MISSING');
      // Has to be read before the change, which updates this same object; afterwards the address
      // of the old file would be lost.
      const former = certification.fileUrl;
      certifications.change(certification, { fileUrl: sent.url, fileType: scanTypeOf(sent) });
      // Comes after the change, so that the certification never points to a file that is already
      // gone.
      uploads.remove(former);
      return answer(certification);
    }),
    'DELETE /certifications/:id': onlyRole(MANAGERS, ({ user, params }) => {
      const certification = certifications.need(params.id, user);
      certifications.remove(certification);
      uploads.remove(certification.fileUrl);
    }),
  };
});

import type { Visit, Visitor } from '../src/api/records';
import { demoVisits } from './demoVisits';
import { fail, list, optional, record, table, text, type Me, type Stored, type Tools } from './domain';

export type StoredVisit = Stored<Visit> & {
  propertyId: string;
  /** Registered at the door by a guard. */
  isWalkIn?: boolean;
  /** When its car left. */
  departedAt?: string;
  rejectedReason?: string;
};
export const visitTable = table<StoredVisit>('visits', demoVisits);

export const noteOf = (value: unknown) => optional(value, (each) => text(each, 'nota', 500));
export const plateOf = (value: unknown) => optional(value, (each) => text(each, 'placa', 20));
const visitorOf = (value: unknown): Visitor => {
  const fields = record(value, 'visitante');
  return {
    name: text(fields.name, 'nombre', 300),
    document: optional(fields.document, (each) => text(each, 'documento', 60)),
    phone: optional(fields.phone, (each) => text(each, 'teléfono', 40)),
    plate: plateOf(fields.plate),
  };
};
export function visitorsOf(value: unknown): Visitor[] {
  const visitors = list(value, visitorOf, 'visitantes', 200);
  return visitors.length ? visitors : fail(400, 'Escribe el nombre de al menos un visitante.', 'INVALID');
}
export const joined = (...notes: (string | undefined)[]) => notes.filter(Boolean).join('\n') || undefined;
export const namesOf = (visitors: Visitor[]) => visitors.map(({ name }) => name).join(', ');

/** What the unit's side and the gate's side of the visits share. */
export function visitBook({ store, clock, emit, embed }: Tools) {
  const visits = store.table(visitTable);

  /** An announced visit ends with its day; a question to the unit waits for its answer. */
  const expire = () => {
    const today = clock.day();
    for (const visit of visits.where(({ status }) => status === 'PENDING')) {
      if (clock.dayOf(visit.expectedDate) < today) visit.status = 'EXPIRED';
    }
  };
  const show = (visit: StoredVisit) => embed(visit, 'unitId', 'createdBy', 'userId', 'checkedInBy');

  return {
    visits,
    expire,
    show,
    /** For those who only read the log: a pass opens the gate to whoever shows it. */
    showWithoutPass: ({ qrToken, ...visit }: StoredVisit) => show(visit),
    withPass(pass: string, user: Me): StoredVisit {
      expire();
      const visit = visits.find(({ qrToken }) => qrToken === pass);
      return visits.need(visit?._id, user, 'No se encontró una visita con este código.');
    },
    needAwaiting(visit: StoredVisit) {
      if (visit.status !== 'AWAITING_VALIDATION') fail(409, 'Esta visita ya fue respondida.', 'ALREADY_DECIDED');
    },
    /** A question answered on a later day lets the visitor in on that day. */
    approve(visit: StoredVisit, fields: Partial<StoredVisit>) {
      const isToday = clock.dayOf(visit.expectedDate) === clock.day();
      visits.change(visit, { ...fields, status: 'PENDING', expectedDate: isToday ? undefined : clock.iso() });
    },
    /** The lists that the unit's people have open show the visit as it is now. */
    tellUnit({ _id, unitId }: StoredVisit) {
      if (unitId) emit({ unit: unitId }, 'visit:new', { visitId: _id });
    },
  };
}

export const byTime = (a: StoredVisit, b: StoredVisit) => a.expectedDate.localeCompare(b.expectedDate);

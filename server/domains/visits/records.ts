import type { Visit, Visitor } from '../../../src/api/records';
import { demoVisits } from './demo';
import { fail, HOUR, list, optional, record, table, text, type Me, type Stored, type Tools } from '../../domain';

export type StoredVisit = Stored<Visit> & {
  propertyId: string;
  /** Registered at the door by a guard. */
  isWalkIn?: boolean;
  /** When its car left. */
  departedAt?: string;
  rejectedReason?: string;
};
export const visitTable = table<StoredVisit>(demoVisits);

export const noteOf = (value: unknown) => optional(value, text, 'nota', 500);
export const plateOf = (value: unknown) => optional(value, text, 'placa', 20);
const visitorOf = (value: unknown): Visitor => {
  const fields = record(value, 'visitante');
  return {
    name: text(fields.name, 'nombre', 300),
    document: optional(fields.document, text, 'documento', 60),
    phone: optional(fields.phone, text, 'teléfono', 40),
    plate: plateOf(fields.plate),
  };
};
export function visitorsOf(value: unknown): Visitor[] {
  const visitors = list(value, visitorOf, 'visitantes', 200);
  return visitors.length ? visitors : fail(400, 'Escribe el nombre de al menos un visitante.', 'INVALID');
}
export const joined = (...notes: (string | undefined)[]) => notes.filter(Boolean).join('\n') || undefined;
export const namesOf = (visitors: Visitor[]) => visitors.map(({ name }) => name).join(', ');

export const byTime = (a: StoredVisit, b: StoredVisit) => a.expectedDate.localeCompare(b.expectedDate);

/** A person's own list: what they announced, and what a guard registered for their unit. */
export const isTheirs = ({ createdBy, isWalkIn, unitId }: StoredVisit, user: Me) =>
  createdBy === user._id || (isWalkIn && user.unitIds.includes(unitId ?? ''));

/** Cars that stay longer than their building allows, with the time since then. */
export function overdueCars({ store, clock }: Tools, propertyId: string) {
  const limit = (store.properties.get(propertyId)?.settings?.visitTimeLimitHours ?? Infinity) * HOUR;
  return store
    .table(visitTable)
    .of(propertyId)
    .flatMap((visit) => {
      const plate = visit.plate ?? visit.visitors.find((each) => each.arrived && each.plate)?.plate;
      const over = clock.now() - Date.parse(visit.checkedInAt ?? '') - limit;
      return plate && !visit.departedAt && over > 0 ? [{ visit, plate, over }] : [];
    });
}

/** What the unit's side and the gate's side of the visits share. */
export function visitBook({ store, clock, emit, embed, notify }: Tools) {
  const visits = store.table(visitTable);

  /** An announced visit ends with its day; a question to the unit waits for its answer. */
  const expire = () => {
    const today = clock.day();
    for (const visit of visits.where(({ status }) => status === 'PENDING')) {
      if (clock.dayOf(visit.expectedDate) < today) visit.status = 'EXPIRED';
    }
  };
  const show = (visit: StoredVisit) => embed(visit, 'unitId', 'createdBy', 'userId', 'checkedInBy');
  /** The lists that the unit's people have open show the visit as it is now. */
  const tellUnit = ({ _id, unitId }: StoredVisit) => {
    if (unitId) emit({ unit: unitId }, 'visit:new', { visitId: _id });
  };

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
    tellUnit,
    tellArrival(visit: StoredVisit, arriving: Visitor[]) {
      tellUnit(visit);
      if (!visit.userId) return;
      notify(
        { user: visit.userId, property: visit.propertyId },
        {
          type: 'VISIT_CHECKED_IN',
          title: 'Llegó tu visita',
          message: `${arriving.length > 1 ? 'Ingresaron' : 'Ingresó'}: ${namesOf(arriving)}`,
          data: { visitId: visit._id },
          preference: 'visits',
        },
      );
    },
  };
}

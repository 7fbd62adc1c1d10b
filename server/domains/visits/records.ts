import type { Visit, Visitor } from '@/api/visits';
import {
  type Clock,
  fail,
  HOUR,
  list,
  optional,
  record,
  table,
  text,
  type Me,
  type Stored,
  type Tools,
} from '../../domain';
import { isHost } from '../places';
import { demoVisits } from './demo';

export type StoredVisit = Omit<Stored<Visit>, 'visitors'> & {
  propertyId: string;
  /** `letInBy` is the guard who registered that arrival. */
  visitors: (Visitor & { letInBy?: string })[];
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
/** What the gate adds to a visit's note; a call that comes twice adds it once. */
export const joined = (note: string | undefined, more: string | undefined) =>
  !note || !more ? (note ?? more) : note.includes(more) ? note : `${note}\n${more}`;
export const namesOf = (visitors: Visitor[]) => visitors.map(({ name }) => name).join(', ');

export const byTime = (a: StoredVisit, b: StoredVisit) => a.expectedDate.localeCompare(b.expectedDate);

/** A person's own list: what they announced or answered for, and what a guard registered for their unit. */
export const isTheirs = ({ createdBy, isWalkIn, userId, unitId, expectedDate }: StoredVisit, user: Me) =>
  createdBy === user._id || (isWalkIn && (userId === user._id || user.hadUnit(unitId, expectedDate)));

/** Somebody at the gate for whom this person can answer. */
export const awaitsAnswer = ({ status, unitId, expectedDate }: StoredVisit, user: Me) =>
  status === 'AWAITING_VALIDATION' && user.hadUnit(unitId, expectedDate);

/** An announced visit ends with its day in Panama, or six hours after its time if that is later. */
export const isOver = ({ expectedDate }: Pick<StoredVisit, 'expectedDate'>, clock: Clock) =>
  clock.dayOf(expectedDate) < clock.day() && expectedDate < clock.iso(-6 * HOUR);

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

  /** A question to the unit waits for its answer, however long. */
  const expire = () => {
    for (const visit of visits.where(({ status }) => status === 'PENDING')) {
      if (isOver(visit, clock)) visit.status = 'EXPIRED';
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
    /** For those who only read or answer: a pass opens the gate to whoever shows it. */
    showWithoutPass: ({ qrToken, ...visit }: StoredVisit) => show(visit),
    withPass(pass: string, user: Me): StoredVisit {
      expire();
      const found = visits.find(({ qrToken }) => qrToken === pass);
      const visit = visits.need(found?._id, user, 'No se encontró una visita con este código.');
      const isAnnounced = visit.status === 'PENDING' && !visit.isWalkIn;
      if (isAnnounced && !isHost(store, { ...visit, invitedBy: visit.createdBy })) {
        fail(409, 'Quien anunció esta visita ya no está en la unidad.', 'HOST_LEFT');
      }
      return visit;
    },
    /** Also once they are in: the same answer may come late, since the first one got lost. */
    isApproved: ({ status }: StoredVisit) => status === 'PENDING' || status === 'CHECKED_IN',
    needAwaiting(visit: StoredVisit) {
      if (visit.status !== 'AWAITING_VALIDATION') fail(409, 'Esta visita ya fue respondida.', 'ALREADY_DECIDED');
    },
    /** A question answered on a later day lets the visitor in on that day. */
    approve(visit: StoredVisit, fields: Partial<StoredVisit>) {
      const isToday = clock.dayOf(visit.expectedDate) === clock.day();
      visits.change(visit, { ...fields, status: 'PENDING', expectedDate: isToday ? undefined : clock.iso() });
    },
    tellUnit,
    /** Tells whoever expects the visit; where nobody of the unit answered for it, all of them. */
    tellArrival(visit: StoredVisit, arriving: Visitor[]) {
      const { userId, unitId, propertyId } = visit;
      tellUnit(visit);
      if (!userId && !unitId) return; // it came for the administration, which knows since it was registered
      notify(userId ? { user: userId, property: propertyId } : { unit: unitId! }, {
        type: 'VISIT_CHECKED_IN',
        title: 'Llegó tu visita',
        message: `${arriving.length > 1 ? 'Ingresaron' : 'Ingresó'}: ${namesOf(arriving)}`,
        data: { visitId: visit._id },
        preference: 'visits',
      });
    },
  };
}

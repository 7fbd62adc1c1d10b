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
  /** Unannounced: a guard registered it at the gate. */
  isWalkIn?: boolean;
  /** Why the unit refused it. */
  rejectedReason?: string;
  /** When its car left the parking. */
  departedAt?: string;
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
/** Adds a guard's note to a visit's note, unless a repeated call has added it before. */
export const joined = (note: string | undefined, more: string | undefined) =>
  !note || !more ? (note ?? more) : note.includes(more) ? note : `${note}\n${more}`;
export const namesOf = (visitors: Visitor[]) => visitors.map(({ name }) => name).join(', ');

export const byTime = (a: StoredVisit, b: StoredVisit) => a.expectedDate.localeCompare(b.expectedDate);

/** Whether a visit is in somebody's list: they announced or approved it, or a guard registered it for their unit. */
export const isTheirs = ({ createdBy, isWalkIn, userId, unitId, expectedDate }: StoredVisit, user: Me) =>
  createdBy === user._id || (isWalkIn && (userId === user._id || user.hadUnit(unitId, expectedDate)));

/** Whether somebody waits at the gate until this person, or another one of the unit, approves the visit. */
export const awaitsAnswer = ({ status, unitId, expectedDate }: StoredVisit, user: Me) =>
  status === 'AWAITING_VALIDATION' && user.hadUnit(unitId, expectedDate);

/** An announced visit ends with its day in Panama, or six hours after its time if that is later. */
export const isOver = ({ expectedDate }: Pick<StoredVisit, 'expectedDate'>, clock: Clock) =>
  clock.dayOf(expectedDate) < clock.day() && expectedDate < clock.iso(-6 * HOUR);

/** Visitors' cars that have stayed longer than the building allows, and by how much (`over`). */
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

/** Functions that the routes of residents and guards share. */
export function visitBook({ store, clock, emit, embed, notify }: Tools) {
  const visits = store.table(visitTable);

  /** Only announced visits expire, not those that wait for the unit's approval. */
  const expire = () => {
    for (const visit of visits.where(({ status }) => status === 'PENDING')) {
      if (isOver(visit, clock)) visit.status = 'EXPIRED';
    }
  };
  const show = (visit: StoredVisit) => embed(visit, 'unitId', 'createdBy', 'userId', 'checkedInBy');
  /** Makes the unit's open lists of visits reload. */
  const tellUnit = ({ _id, unitId }: StoredVisit) => {
    if (unitId) emit({ unit: unitId }, 'visit:new', { visitId: _id });
  };

  return {
    visits,
    expire,
    show,
    /** For those who don't need the visitor's code: whoever shows it at the gate is let in. */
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
    /** Also true once the visitors are in. */
    isApproved: ({ status }: StoredVisit) => status === 'PENDING' || status === 'CHECKED_IN',
    needAwaiting(visit: StoredVisit) {
      if (visit.status !== 'AWAITING_VALIDATION') fail(409, 'Esta visita ya fue respondida.', 'ALREADY_DECIDED');
    },
    /** Approves a visit; on a later day, it is then expected on that day. */
    approve(visit: StoredVisit, fields: Partial<StoredVisit>) {
      const isToday = clock.dayOf(visit.expectedDate) === clock.day();
      visits.change(visit, { ...fields, status: 'PENDING', expectedDate: isToday ? undefined : clock.iso() });
    },
    tellUnit,
    /** Notifies whoever announced or approved the visit, or everybody of the unit if nobody did. */
    tellArrival(visit: StoredVisit, arriving: Visitor[]) {
      const { userId, unitId, propertyId } = visit;
      tellUnit(visit);
      if (!userId && !unitId) return; // for the administration, which was notified when it was registered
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

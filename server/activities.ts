/*
 * Puts together the administration's journal of one property. Deeds that leave no other trace are
 * stored in `activityTable`; the rest is worked out at each call from the dates in the other
 * tables, so nothing has to be written twice. `activitiesOf` goes through the tables one by one
 * and hands each moment to `tell`, which turns it into an item or drops it if it has no date.
 */
import type { JournalItem } from '../src/api/adminActivity';
import { statementTable } from './accountStatements';
import { questionTable } from './ai';
import { broadcastTable } from './broadcasts';
import { entryTable } from './calendar';
import { HOUR, table, type Tools } from './domain';
import { expedienteTable } from './expediente';
import { incomeStatementTable } from './financialStatements';
import { chatTable } from './intercom';
import { reportTable } from './reports';
import { visitTable } from './visits';

/** What the administration did and no other record tells: `store.table(activityTable).add({ type, actorId, meta, … })`. */
export interface StoredActivity {
  _id: string;
  propertyId: string;
  type: string;
  actorId: string;
  /**
   * Its keys depend on `type`, as the examples below show: a name, a title, or a space with its
   * reserver and unit.
   */
  meta?: JournalItem['meta'];
  createdAt?: string;
}

export const activityTable = table<StoredActivity>('activities', ({ building, people, clock }) => {
  // Hours count back from the server's clock: `did(26, …)` happened 26 hours before it.
  const did = (hoursAgo: number, type: string, meta: JournalItem['meta']) => ({
    propertyId: building._id,
    actorId: people.admin._id,
    type,
    meta,
    createdAt: clock.iso(-hoursAgo * HOUR),
  });
  return [
    did(1, 'USER_APPROVED', { name: 'Karina Añino' }),
    did(3, 'RESERVATION_APPROVED', {
      space: 'Salón de fiestas',
      reserver: 'Hernán Bósquez',
      unit: 'Torre B · Piso 4 · 4D',
    }),
    did(6, 'PROVIDER_ADDED', { name: 'Ascensores del Istmo' }),
    did(26, 'PROTOCOL_ADDED', { title: 'Corte de luz' }),
    did(29, 'USER_APPROVED', { name: 'Itzel Vergara' }),
    did(50, 'PATROL_ROUTE_CREATED', { name: 'Ronda nocturna' }),
    did(53, 'AI_DOCUMENT_ADDED', { title: 'Reglamento de copropiedad' }),
    did(75, 'BROADCAST_UPDATED', { title: 'Nuevo horario de la piscina' }),
    did(98, 'SPACE_SUSPENDED', { space: 'Sala de cine' }),
  ];
});

/** Everything the administration did or was sent, read from the records themselves. */
export function activitiesOf({ store }: Tools, propertyId: string): JournalItem[] {
  // Without a person for the id this is undefined, and the item is still told, with no name.
  const nameOf = (id?: string) => {
    const person = store.people.get(id);
    return person && `${person.firstName} ${person.lastName}`;
  };
  // Joins the parts that the unit has: tower B, floor 4 and number 4D give "Torre B · Piso 4 ·
  // 4D". Without a tower it is "Piso 4 · 4D".
  const unitOf = (id?: string) => {
    const unit = store.units.get(id);
    return (
      unit &&
      [unit.tower && `Torre ${unit.tower}`, unit.floor && `Piso ${unit.floor}`, unit.number].filter(Boolean).join(' · ')
    );
  };
  // The role counts in this property, and a member of the board is no administrator here.
  const isAdmin = (id: string) => store.peopleOf(propertyId, ['ADMIN']).some((person) => person._id === id);

  const items: JournalItem[] = [];
  // A record has a date for each step it has been through, and a step without one hasn't happened.
  // The type is part of the item's id, because one record can give several items: a closed report
  // gives `REPORT_RECEIVED:…`, `REPORT_TAKEN:…` and `REPORT_CLOSED:…`.
  const tell = (id: string, type: string, createdAt?: string | null, actor?: string, meta?: JournalItem['meta']) => {
    if (createdAt) items.push({ id: `${type}:${id}`, type, createdAt, actorName: nameOf(actor), meta });
  };

  for (const each of store.table(activityTable).of(propertyId)) {
    tell(each._id, each.type, each.createdAt, each.actorId, each.meta);
  }
  for (const { _id, createdAt, takenAt, closedAt, createdBy, description: title } of store
    .table(reportTable)
    .of(propertyId)) {
    // The record is asked only for who made the report, so the two later steps carry no actor.
    tell(_id, 'REPORT_RECEIVED', createdAt, createdBy, { title });
    tell(_id, 'REPORT_TAKEN', takenAt, undefined, { title });
    tell(_id, 'REPORT_CLOSED', closedAt, undefined, { title });
  }
  // Who wrote to whom, not what: the board reads this too.
  for (const { _id, participants, messages } of store.table(chatTable).of(propertyId)) {
    // The side of the administration is the first participant who is an administrator. A chat
    // without one, as between neighbours or with the guards, gives no items.
    const admin = participants.find(isAdmin);
    messages.forEach(({ senderId, createdAt }, at) => {
      if (!admin) return;
      const other = participants.find((id) => id !== admin);
      // The message's position makes the id unique within its chat: the third one is `….2`. An
      // answer names the person it went to, while a received message has its sender as the actor.
      if (senderId === admin) tell(`${_id}.${at}`, 'MESSAGE_ANSWERED', createdAt, senderId, { name: nameOf(other) });
      else tell(`${_id}.${at}`, 'MESSAGE_RECEIVED', createdAt, senderId);
    });
  }
  // A pending question has no `answeredAt` and gives one item; an answered one gives two.
  for (const { _id, createdAt, answeredAt, askedById, question: title } of store.table(questionTable).of(propertyId)) {
    tell(_id, 'AI_QUERY_RECEIVED', createdAt, askedById, { title });
    tell(_id, 'AI_QUERY_ANSWERED', answeredAt, undefined, { title });
  }
  for (const { _id, createdAt, descargoAt, issuedBy, type, title, unitId } of store
    .table(expedienteTable)
    .of(propertyId)) {
    // The record's own `type` goes into `meta` under another name, apart from the type of the
    // item.
    tell(_id, 'EXPEDIENTE_CREATED', createdAt, issuedBy, { expedienteType: type, title, unit: unitOf(unitId) });
    tell(_id, 'EXPEDIENTE_ANSWERED', descargoAt, undefined, { title });
  }
  for (const { _id, createdAt, senderId, senderRole, title } of store.table(broadcastTable).of(propertyId)) {
    // What the guards send to the building is no deed of the administration.
    if (senderRole !== 'SECURITY') tell(_id, 'BROADCAST_CREATED', createdAt, senderId, { title });
  }
  for (const { _id, createdAt, title } of store.table(entryTable).of(propertyId)) {
    tell(_id, 'CALENDAR_EVENT_ADDED', createdAt, undefined, { title });
  }
  for (const { _id, uploadDate, uploadedBy, periodLabel } of store.table(statementTable).of(propertyId)) {
    tell(_id, 'ACCOUNT_STATEMENT_UPLOADED', uploadDate, uploadedBy, { periodLabel });
  }
  for (const { _id, publishedAt, year } of store.table(incomeStatementTable).of(propertyId)) {
    // The year becomes text, to share `periodLabel` with the account statements.
    tell(_id, 'FINANCIAL_STATEMENT_PUBLISHED', publishedAt, undefined, { periodLabel: String(year) });
  }
  for (const { _id, createdAt, createdBy, visitors, forAdministration } of store.table(visitTable).of(propertyId)) {
    // One name stands for the whole visit, however many come; with an empty list there is none.
    if (forAdministration) tell(_id, 'ADMIN_VISIT_RECEIVED', createdAt, createdBy, { visitor: visitors[0]?.name });
  }
  // The items are grouped by table, not sorted by time: a caller that needs an order has to make
  // it.
  return items;
}

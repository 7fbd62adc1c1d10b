/*
 * Builds a journal of one property's administration by reading it off the records of other
 * domains, plus a small table of its own for actions that leave no record elsewhere. Records
 * become entries through one helper, which drops steps that have no date yet, so a single record
 * can give several entries as it moves from received to answered or closed. What an entry reveals
 * depends on who is asking: reports, chats and questions lose their names and details for readers
 * who may not know them. The result is grouped by source and not by time, so callers have to sort
 * it.
 */
import type { JournalItem } from '@/api/adminActivity';
import { fullName, HOUR, isAdministration, table, unitLabel, type Me, type TableOf, type Tools } from '../../domain';
import { statementTable } from '../accountStatement';
import { documentTable } from '../aiDocuments/records';
import { questionTable } from '../aiQuestions';
import { broadcastTable } from '../broadcasts';
import { entryTable } from '../calendar';
import { expedienteTable } from '../expediente';
import { incomePeriod, incomeStatementTable } from '../financialStatement';
import { chatTable } from '../intercom';
import { mayRead, reportTable } from '../report';
import { visitTable } from '../visits';

/** An action that no other record shows: `store.table(activityTable).add({ propertyId, actorId, type, meta })`. */
interface StoredActivity {
  _id: string;
  propertyId: string;
  type: string;
  actorId: string;
  /** Details for the journal's text. People are given by id: the journal replaces it by their name. */
  meta?: JournalItem['meta'];
  createdAt?: string;
}

/**
 * The callback supplies sample rows for the building, all done by its admin. Their dates are
 * offsets from the clock, so the sample journal stays recent whenever it is created.
 */
export const activityTable = table<StoredActivity>(({ building, people, clock }) => {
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
      reserver: people.treasurer._id,
      unit: 'Torre B · Piso 4 · 4D',
    }),
    did(6, 'PROVIDER_ADDED', { name: 'Ascensores del Istmo' }),
    did(26, 'PROTOCOL_ADDED', { title: 'Corte de luz' }),
    did(29, 'USER_APPROVED', { name: 'Itzel Vergara' }),
    did(50, 'PATROL_ROUTE_CREATED', { name: 'Revisión de equipos' }),
    did(70, 'BROADCAST_UPDATED', { title: 'Nuevo horario de la piscina' }),
    did(98, 'SPACE_SUSPENDED', { space: 'Sala de cine' }),
  ];
});

/** The journal's entries, read off the records: what the administration did and received, as far as `user` may know. */
export function activitiesOf({ store }: Tools, user: Me): JournalItem[] {
  // Each source is read through this helper, which keeps the journal within the user's own
  // property.
  const rows = <T extends { _id: string }>(table: TableOf<T>) => store.table(table).of(user.propertyId);
  // Gives undefined when the id matches no person, and callers rely on that to fall back to
  // something else.
  const nameOf = (id?: string) => {
    const person = store.people.named(id);
    return person && fullName(person);
  };

  const items: JournalItem[] = [];
  // The type is part of the entry's id because one record can be told more than once: a report
  // `r1` gives `REPORT_RECEIVED:r1` and later `REPORT_CLOSED:r1`. A missing date means that the
  // step has not happened, so nothing is added.
  const tell = (id: string, type: string, createdAt?: string | null, actor?: string, meta?: JournalItem['meta']) => {
    if (createdAt) items.push({ id: `${type}:${id}`, type, createdAt, actorName: nameOf(actor), meta });
  };

  for (const each of rows(activityTable)) {
    // Every value is tried as a person's id and kept as it is when nobody matches. In a
    // RESERVATION_APPROVED entry, `reserver` becomes a full name while `space` and `unit` keep
    // their text.
    const meta = Object.entries(each.meta ?? {}).map(([key, value]) => [key, nameOf(value) ?? value]);
    tell(each._id, each.type, each.createdAt, each.actorId, Object.fromEntries(meta));
  }
  // The board sees that reports are handled, but not their text or who sent them.
  for (const each of rows(reportTable)) {
    const { _id, createdAt, takenAt, closedAt } = each;
    // Decides for each report separately whether this user gets the description and the reporter's
    // name. The dates are told either way, so the counts stay the same for every reader.
    const isTheirs = mayRead(each, user);
    const meta = isTheirs ? { title: each.description } : undefined;
    tell(_id, 'REPORT_RECEIVED', createdAt, isTheirs ? (each.reporterId ?? undefined) : undefined, meta);
    tell(_id, 'REPORT_TAKEN', takenAt, undefined, meta);
    tell(_id, 'REPORT_CLOSED', closedAt, undefined, meta);
  }
  // The board sees that messages and questions are answered, but not whose or what about.
  const tellPrivately: typeof tell = (id, type, createdAt, actor, meta) =>
    isAdministration(user) ? tell(id, type, createdAt, actor, meta) : tell(id, type, createdAt);
  // Only chats shared with a role count; the others are skipped whole.
  for (const { _id, participants, sharedWithRole, messages } of rows(chatTable)) {
    if (!sharedWithRole) continue;
    // The message's position completes the id, since a chat has many messages of the same type:
    // the first one is `<chat>.0`, the second `<chat>.1`.
    messages.forEach(({ senderId, sentAt }, at) => {
      // A sender among the participants is someone writing in; any other sender is answering. The
      // answer names the first participant as the person answered.
      if (participants.includes(senderId)) tellPrivately(`${_id}.${at}`, 'MESSAGE_RECEIVED', sentAt, senderId);
      else tellPrivately(`${_id}.${at}`, 'MESSAGE_ANSWERED', sentAt, senderId, { name: nameOf(participants[0]) });
    });
  }
  for (const { _id, createdAt, answeredAt, answeredBy, askedById, question: title } of rows(questionTable)) {
    tellPrivately(_id, 'AI_QUERY_RECEIVED', createdAt, askedById, { title });
    tellPrivately(_id, 'AI_QUERY_ANSWERED', answeredAt, answeredBy, { title });
  }
  for (const { _id, createdAt, addedBy, name: title } of rows(documentTable)) {
    tell(_id, 'AI_DOCUMENT_ADDED', createdAt, addedBy, { title });
  }
  for (const { _id, createdAt, descargo, issuedBy, type, title, unitId } of rows(expedienteTable)) {
    const unit = unitLabel(store.units.named(unitId));
    tell(_id, 'EXPEDIENTE_CREATED', createdAt, issuedBy, { expedienteType: type, title, unit });
    // There is no `descargo` until one is submitted, so the date is then undefined and no entry
    // appears.
    tell(_id, 'EXPEDIENTE_ANSWERED', descargo?.submittedAt, undefined, { title });
  }
  for (const { _id, createdAt, senderId, senderRole, title } of rows(broadcastTable)) {
    // Broadcasts sent under the SECURITY role stay out of the journal.
    if (senderRole !== 'SECURITY') tell(_id, 'BROADCAST_CREATED', createdAt, senderId, { title });
  }
  for (const { _id, createdAt, createdBy, title } of rows(entryTable)) {
    tell(_id, 'CALENDAR_EVENT_ADDED', createdAt, createdBy, { title });
  }
  for (const { _id, uploadDate, uploadedBy, periodLabel } of rows(statementTable)) {
    tell(_id, 'ACCOUNT_STATEMENT_UPLOADED', uploadDate, uploadedBy, { periodLabel });
  }
  for (const statement of rows(incomeStatementTable)) {
    const { _id, createdAt, uploadedBy, publishedAt, publishedBy } = statement;
    const meta = { periodLabel: incomePeriod(statement) };
    tell(_id, 'FINANCIAL_STATEMENT_UPLOADED', createdAt, uploadedBy, meta);
    tell(_id, 'FINANCIAL_STATEMENT_PUBLISHED', publishedAt, publishedBy, meta);
  }
  for (const { _id, createdAt, createdBy, visitors, forAdministration } of rows(visitTable)) {
    // Only visits to the administration itself belong here, and just the first visitor is named.
    if (forAdministration) tell(_id, 'ADMIN_VISIT_RECEIVED', createdAt, createdBy, { visitor: visitors[0]?.name });
  }
  return items;
}

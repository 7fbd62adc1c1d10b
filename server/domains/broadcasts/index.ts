/*
 * Serves a building's announcements: staff send them, recipients read them, and the sender or the
 * administration corrects, deletes or reminds. What a request sends passes through small readers
 * that fail on bad input, is stored with a list of recipients fixed at sending, and leaves through
 * `show`, which adds what depends on the viewer. Handlers for a single announcement go through
 * `needFor`, which decides who may read it, before they ask for the stricter right to edit. The
 * read times in `recipients` carry the inbox, the statistics and the reminders alike.
 */
import type { BroadcastLink, BroadcastStyle, KeyFacts } from '@/api/broadcasts';
import { MessagePriority, TargetAudience } from '@/api/enums';
import {
  changes,
  domain,
  doorOf,
  fail,
  HOUR,
  isAdministration,
  list,
  MANAGERS,
  need,
  newest,
  oneOf,
  only,
  optional,
  orNull,
  record,
  STAFF,
  text,
  anyText,
  whole,
  type Me,
} from '../../domain';
import { noticeTable } from '../../notices';
import { activityTable } from '../adminActivity/activities';
import { assemblyTable } from '../assembly';
import { reservationTable } from '../reservations/records';
import { spaceTable } from '../spaces/records';
import {
  broadcastTable,
  formerPictureTable,
  inboxOf,
  isRead,
  markRead,
  readersOf,
  recipientsFor,
  statsOf,
  unreadBroadcasts,
  type StoredBroadcast,
} from './records';

export { broadcastTable, statsOf, unreadBroadcasts } from './records';

/**
 * Compared with a difference in milliseconds. The refusal in the remind handler spells out the 6
 * hours in its text, so change both together.
 */
const REMINDED_EVERY = 6 * HOUR;

const STYLES: readonly BroadcastStyle[] = ['classic', 'official', 'alert', 'maintenance', 'celebration'];
/**
 * `keyFacts` walks this list and not what was sent, so other keys are dropped.
 */
const FACTS: readonly (keyof KeyFacts)[] = ['when', 'where', 'action', 'contact'];

const title = (value: unknown) => text(value, 'título', 200);
/**
 * Emptiness isn't judged here: a picture alone is enough, so `needContent` looks at both together.
 */
const content = (value: unknown) => anyText(value, 'mensaje', 2000);
/** Replaces all key facts: one that isn't sent is removed. */
const keyFacts = (value: unknown): KeyFacts => {
  const sent = record(value, 'datos clave');
  const facts = FACTS.map((fact) => [fact, anyText(sent[fact], 'datos clave', 140)]);
  // Facts whose text came out empty are dropped, so a form with only `when` filled in is stored
  // with that one key.
  return Object.fromEntries(facts.filter(([, fact]) => fact));
};

export const broadcasts = domain(({ store, clock, emit, notify, embed, uploads }) => {
  const broadcasts = store.table(broadcastTable);
  const [events, assemblies] = [store.table(reservationTable), store.table(assemblyTable)];
  const spaces = store.table(spaceTable);
  const notices = store.table(noticeTable);

  const isStaff = (user: Me) => user.is(...STAFF);
  const isSender = (each: StoredBroadcast, user: Me) => each.senderId === user._id;
  // A sender who is no longer staff loses this right, while the administration may edit whatever
  // others sent.
  const canEdit = (each: StoredBroadcast, user: Me) =>
    isAdministration(user) || (isSender(each, user) && isStaff(user));
  const canSeeStats = (user: Me) => user.is(...MANAGERS);

  /** The class, event or assembly that a link leads to. */
  const targetOf = ({ kind, refId }: BroadcastLink, propertyId: string) => {
    const target = kind === 'EVENT' ? events.get(refId) : assemblies.get(refId);
    // Covers a missing record, too, as `undefined` differs from the building's id. A record of
    // another building counts as missing, so its title doesn't leak through a link.
    if (target?.propertyId !== propertyId) return undefined;
    // Tells the two kinds of record apart. A reservation counts only if it is an open event; one
    // without a description is still found, because the object is truthy even when its label is
    // undefined.
    if ('title' in target) return { label: target.title };
    return target.isOpenEvent ? { label: target.event?.description } : undefined;
  };
  const link = (propertyId: string, former?: BroadcastLink | null) =>
    orNull((value): BroadcastLink => {
      const sent = record(value, 'enlace');
      // Only these two are stored. The label is looked up on each reading, so one that the app
      // sends back with the link is ignored.
      const wanted = { kind: oneOf(sent.kind, ['EVENT', 'ASSEMBLY'], 'enlace'), refId: text(sent.refId, 'enlace') };
      // An unchanged link stays, even if its event is over or cancelled by now: people may still correct the text.
      const stays = former?.kind === wanted.kind && former.refId === wanted.refId;
      if (!stays && !targetOf(wanted, propertyId)) fail(400, 'Lo que quieres enlazar ya no existe.', 'NO_TARGET');
      return wanted;
    });
  const areaIds = (propertyId: string) => (value: unknown) => {
    const known = new Set(spaces.of(propertyId).map(({ _id }) => _id));
    // Ids that aren't spaces of this building are left out without an error: of ['a', 'x'] with
    // only 'a' known, ['a'] remains.
    return list(value, text, 'áreas').filter((id) => known.has(id));
  };

  const show = (user: Me) => (each: StoredBroadcast) => {
    // Takes out the recipients and the time of the last reminder, which have their own guarded
    // route. A link whose target is gone still goes out, but without a label.
    const { recipients, areaIds = [], link, remindedAt, ...shown } = each;
    return {
      ...embed(shown, 'senderId'),
      areas: areaIds.flatMap((spaceId) => {
        // A space that was removed after sending is skipped here, though its id stays in the
        // record.
        const space = spaces.get(spaceId);
        return space ? { spaceId, name: space.name } : [];
      }),
      link: link && { ...link, ...targetOf(link, each.propertyId) },
      isRead: isRead(each, user),
      canEdit: canEdit(each, user),
      isSender: isSender(each, user),
      canSeeStats: canSeeStats(user),
      ...((isStaff(user) || canSeeStats(user)) && statsOf(store, each)),
    };
  };

  /** The announcement, if this person may read it; else 403 or 404. */
  const needFor = (user: Me, id: string) => {
    const each = broadcasts.need(id, user, 'Este comunicado ya no está disponible.');
    // The list dates from the sending, so whoever moved in later isn't on it and gets in only as
    // staff or as a manager.
    const isForThem = each.recipients.some(({ userId }) => userId === user._id);
    need(isForThem || isStaff(user) || canSeeStats(user), 'Este comunicado no es para ti.');
    return each;
  };
  // Takes the pair so that an edit can pass the record merged with its changes: the message may go
  // as long as a picture remains.
  const needContent = ({ content, imageUrl }: Pick<StoredBroadcast, 'content' | 'imageUrl'>) => {
    if (!content && !imageUrl) fail(400, 'Escribe el mensaje.', 'INVALID');
  };
  // The `broadcastId` in `data` is how `noticesOf` finds these notices again; without it, edits
  // and deletions would leave them behind.
  const tell = (each: StoredBroadcast, userIds: string[], what: string) =>
    notify(
      { user: userIds, property: each.propertyId },
      {
        type: 'BROADCAST',
        title: what,
        message: each.title,
        data: { broadcastId: each._id },
        preference: 'messages',
      },
    );
  // After a reminder at 08:00, 13:59 is too soon and 14:00 isn't. Without an earlier reminder it
  // is never too soon.
  const isTooSoon = ({ remindedAt }: StoredBroadcast) =>
    !!remindedAt && clock.now() - Date.parse(remindedAt) < REMINDED_EVERY;
  // Finds those of reminders as well, since both kinds come from `tell`.
  const noticesOf = ({ _id }: StoredBroadcast) => notices.where((notice) => notice.data?.broadcastId === _id);
  /** Adds to the administration's journal, which leaves out what guards do. */
  const log = (
    type: string,
    { title, propertyId }: StoredBroadcast,
    by: Pick<Me, '_id' | 'role'>,
    createdAt = clock.iso(),
  ) => {
    const done = { propertyId, actorId: by._id, type, meta: { title }, createdAt };
    // What counts is the role of whoever acts: if an administrator corrects a guard's
    // announcement, that is logged.
    if (by.role !== 'SECURITY') store.table(activityTable).add(done);
  };

  return {
    'POST /broadcasts': only(STAFF, ({ user, body }) => {
      if (body.link) need(isAdministration(user));
      const { propertyId } = user;
      // Kept apart from the other fields because `recipientsFor` needs exactly these three.
      const to = {
        propertyId,
        targetAudience: oneOf(body.targetAudience, TargetAudience, 'destinatarios'),
        senderId: user._id,
      };
      // Everything is read before anything is stored, so a single bad field leaves no record and
      // no notice.
      const fields = {
        title: title(body.title),
        content: content(body.content),
        priority: optional(body.priority, oneOf, MessagePriority, 'prioridad') ?? 'NORMAL',
        style: optional(body.style, oneOf, STYLES, 'estilo') ?? 'classic',
        coverUrl: optional(body.coverUrl, uploads.own, 'imagen'),
        imageUrl: optional(body.imageUrl, uploads.own, 'imagen'),
        keyFacts: optional(body.keyFacts, keyFacts),
        areaIds: areaIds(propertyId)(body.areaIds),
        link: optional(body.link, link(propertyId)),
      };
      needContent(fields);
      const sent = broadcasts.add({
        ...to,
        ...fields,
        senderRole: user.role,
        recipients: recipientsFor(store, to),
      });
      // The sender isn't among them, so neither the notice nor the event is addressed to whoever
      // sent it.
      const userIds = sent.recipients.map(({ userId }) => userId);
      tell(sent, userIds, sent.priority === 'URGENT' ? 'Comunicado urgente' : 'Nuevo comunicado');
      emit({ user: userIds, property: propertyId }, 'globalMessage', { broadcastId: sent._id });
      return { message: show(user)(sent) };
    }),
    'POST /broadcasts/cover': only(STAFF, ({ file }) => {
      // `fail` doesn't return, so `image` is set from here on.
      const image = file('image', 'image') ?? fail(400, 'Falta la imagen.', 'INVALID');
      // No record names the picture yet: the app sends this address along when it posts the
      // announcement, where `uploads.own` checks it.
      return { coverUrl: image.url };
    }),

    'GET /broadcasts/inbox': ({ user, query }) => {
      const limit = optional(query.limit, whole, 'límite', { min: 1 });
      // Cut before `show`, so that areas, links and statistics are worked out only for what is
      // returned. Without a limit, `slice` keeps the whole inbox.
      return { messages: inboxOf(store, user).slice(0, limit).map(show(user)) };
    },
    'GET /broadcasts/unread-count': ({ user }) => ({ count: unreadBroadcasts(store, user).length }),
    'GET /broadcasts/sent': only([...STAFF, 'BOARD'], ({ user }) => ({
      messages: newest(broadcasts.of(user.propertyId), 'createdAt').map(show(user)),
    })),
    'GET /broadcasts/:id': ({ user, params }) => ({ message: show(user)(needFor(user, params.id)) }),
    'PATCH /broadcasts/:id/read': ({ user, params }) => markRead(needFor(user, params.id), user, clock.iso()),

    'PATCH /broadcasts/:id': ({ user, params, body }) => {
      const each = needFor(user, params.id);
      need(canEdit(each, user));
      // The audience has no reader here, so an edit leaves the recipients and their read times as
      // they are.
      const fields = changes<StoredBroadcast>(body, {
        title,
        content,
        priority: (value) => oneOf(value, MessagePriority, 'prioridad'),
        style: (value) => oneOf(value, STYLES, 'estilo'),
        coverUrl: (value) => optional(value, uploads.own, 'imagen') ?? '',
        keyFacts,
        areaIds: areaIds(each.propertyId),
        link: link(each.propertyId, each.link),
      });
      // Checks the merged record, as an edit that sends only a title has no message of its own.
      needContent({ ...each, ...fields });
      // Must come before the next lines, which take the title from `each`.
      broadcasts.change(each, { ...fields, editedAt: clock.iso() });
      // Notices hold a copy of the title, so those already delivered are rewritten.
      noticesOf(each).forEach((notice) => (notice.message = each.title));
      log('BROADCAST_UPDATED', each, user);
      return { message: show(user)(each) };
    },
    'DELETE /broadcasts/:id': ({ user, params }) => {
      if (!broadcasts.get(params.id)) return; // the same call came before
      const each = needFor(user, params.id);
      need(canEdit(each, user));
      // Otherwise people would keep notices that lead to nothing.
      noticesOf(each).forEach(notices.remove);
      broadcasts.remove(each);
      const { propertyId, coverUrl, imageUrl } = each;
      store.table(formerPictureTable).add({ propertyId, coverUrl, imageUrl });
      // Until now the journal read off the record that it was sent.
      log('BROADCAST_CREATED', each, { _id: each.senderId, role: each.senderRole ?? 'ADMIN' }, each.createdAt);
      // Dated now, while the entry above keeps the time of sending. A sender without a stored role
      // counts there as 'ADMIN', so that the entry isn't left out.
      log('BROADCAST_DELETED', each, user);
    },

    'GET /broadcasts/:id/recipients': ({ user, params }) => {
      const each = needFor(user, params.id);
      need(canSeeStats(user) || canEdit(each, user));
      // These counts come from `readersOf`, like the list below, so the total matches its length.
      const { totalRecipients: total, totalRead: read } = statsOf(store, each).stats;
      return {
        recipients: readersOf(store, each).map(({ userId, readAt }) => {
          // Relies on everybody who still holds a place here being in `people`.
          const { _id, firstName, lastName, email, role } = store.people.get(userId)!;
          const place = store.placeIn(each.propertyId, userId);
          const unit = store.units.get(place?.unitId);
          const unitInfo = unit && doorOf(unit);
          // The app shows the e-mail address of people without a unit. Those who were switched off here show none.
          const reached = place && !unit && { email };
          // Spreading `false` or `undefined` adds nothing, so `email` is then absent. The role
          // held in this building goes before the account's own.
          return { _id, firstName, lastName, ...reached, role: place?.role ?? role, unitInfo, read: !!readAt, readAt };
        }),
        total,
        read,
        canRemind: canEdit(each, user) && !isTooSoon(each),
        lastReminderAt: each.remindedAt,
      };
    },
    'POST /broadcasts/:id/remind': ({ user, params }) => {
      const each = needFor(user, params.id);
      need(canEdit(each, user));
      if (isTooSoon(each))
        fail(409, 'Ya enviaste un recordatorio hace poco. Puedes enviar uno cada 6 horas.', 'TOO_SOON');
      const here = new Set(store.peopleOf(each.propertyId).map(({ _id }) => _id));
      // Those who left the building are passed over: if 7 of 10 have read it and one of the other
      // three moved out, 2 are reminded.
      const unread = each.recipients.filter(({ userId, readAt }) => !readAt && here.has(userId));
      if (!unread.length) fail(409, 'Todos los destinatarios ya lo leyeron.', 'ALL_READ');
      tell(
        each,
        unread.map(({ userId }) => userId),
        'Recordatorio: comunicado sin leer',
      );
      // Set only after the checks, so a refused attempt doesn't start the wait anew.
      each.remindedAt = clock.iso();
      return { reminded: unread.length, lastReminderAt: each.remindedAt };
    },
  };
});

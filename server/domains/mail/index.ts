/*
 * Connects a building to a simulated Gmail mailbox and serves its threads as cases, an agenda and
 * reply drafts. Credentials are saved first; then a request for permission is stored, its consent
 * page leads back to the callback, and only there does the mailbox get its `link`. The routes for
 * letters share that link: its expiry stops synchronising and refreshing the agenda, while
 * `syncedAt` and `readAt` record how far the letters have got. Cases and agenda aren't stored but
 * built from threads and link on each call.
 */
import type { MailStatus } from '@/api/mail';
import {
  ADMINISTRATION,
  DAY,
  domain,
  fail,
  flag,
  MINUTE,
  newToken,
  only,
  open,
  optional,
  Redirect,
  text,
  type Me,
} from '../../domain';
import { askAssistant, hasAssistant } from '../aiConfig';
import { actorsIn, agendaOf, casesOf } from './cases';
import { consentPage, DEAD_CONSENT } from './consent';
import { consentTable, mailboxTable, threadTable } from './records';
import { draftReply } from './reply';

/** How long a permission lasts: Google's limit for clients in test mode. */
const PERMISSION = 7 * DAY;
const CONSENT_WAITS = 15 * MINUTE;
const CALLBACK = '/api/mail/callback';
const INBOX = '/correo';
/**
 * The epoch as an ISO string, which sorts before the time of any letter written since, so a first
 * synchronisation leaves no older letter out.
 */
const NEVER = new Date(0).toISOString();

export const mail = domain(({ store, clock, link }) => {
  const mailboxes = store.table(mailboxTable);
  const threads = store.table(threadTable);
  const consents = store.table(consentTable);

  const mailboxOf = (propertyId: string) => mailboxes.of(propertyId)[0];
  /** The mailbox's connection; 409 if there is none, or if it has expired and `lapsed` isn't set. */
  function linked({ propertyId }: Me, { lapsed = false } = {}) {
    // `fail` ends the request, so from here on `found` is a link. Callers get the stored object
    // itself, not a copy: what the sync and agenda routes assign to it stays in the mailbox.
    const found = mailboxOf(propertyId)?.link ?? fail(409, 'Primero conecta el Gmail del edificio.', 'NOT_CONNECTED');
    // ISO strings in one format sort by time, so comparing text is enough. A permission that ends
    // exactly now counts as expired.
    if (!lapsed && found.until <= clock.iso()) {
      fail(409, 'La sesión de Google venció. Reconecta tu Gmail.', 'RECONNECT', { needsReconnect: true });
    }
    return found;
  }
  // An expired permission doesn't hide what was synchronised before. Only a mailbox without any
  // link is refused here.
  const casesFor = (user: Me) => casesOf(threads.of(user.propertyId), linked(user, { lapsed: true }));
  const thread = (id: string, user: Me) => {
    linked(user, { lapsed: true });
    return threads.need(id, user);
  };
  /** A pending request for permission, if it hasn't expired and whoever made it still runs the building. */
  const consentFor = (state?: string) => {
    // An unknown, used or expired state finds nothing, and so does a missing one. A request made
    // at 10:00 is good until just before 10:15.
    const asked = consents.find((each) => each.state === state && !each.isUsed && each.until > clock.iso());
    // The role is looked up again now, because the person may have lost the building between
    // asking and answering. These routes are open, so the user stored with the request is the only
    // one to check.
    const place = asked && store.placeIn(asked.propertyId, asked.userId);
    const isTheirs = place?.role === 'ADMIN' || store.people.get(asked?.userId)?.role === 'SUPER_ADMIN';
    return isTheirs ? asked : undefined;
  };
  /** After a second press or the browser's back button, the request is used already: that leads on to the inbox. */
  const withoutConsent = (state?: string) =>
    consents.find((each) => each.state === state)?.isUsed ? new Redirect(INBOX) : DEAD_CONSENT;
  const addressOf = (propertyId: string) => store.properties.get(propertyId)?.email ?? '';

  return {
    'GET /mail/status': only(ADMINISTRATION, ({ user }): MailStatus => {
      const { clientId, link: connection } = mailboxOf(user.propertyId) ?? {};
      return {
        configured: !!clientId,
        connected: !!connection,
        needsReconnect: !!connection && connection.until <= clock.iso(),
        clientId,
        emailAddress: connection?.emailAddress ?? '',
        redirectUri: link(CALLBACK),
      };
    }),

    'POST /mail/config': only(ADMINISTRATION, ({ user, body }) => {
      const clientId = text(body.clientId, 'Client ID', 300);
      if (clientId.includes('@')) {
        const where = 'Se copia de Google Cloud y termina en «.apps.googleusercontent.com».';
        fail(400, `Eso es un correo, no el Client ID. ${where}`, 'CLIENT_ID');
      }
      // The secret is checked but goes no further than this handler. An empty one is accepted only
      // while the client ID stays the same.
      const secret = optional(body.clientSecret, text, 'Client Secret', 300);
      const mailbox = mailboxOf(user.propertyId);
      // Another client needs its own secret.
      if (mailbox?.clientId !== clientId && !secret) fail(400, 'Falta el Client Secret.', 'SECRET_MISSING');
      if (!mailbox) mailboxes.add({ propertyId: user.propertyId, clientId });
      // The permission belongs to the former client and ends with it.
      else if (mailbox.clientId !== clientId) Object.assign(mailbox, { clientId, link: undefined });
    }),

    'POST /mail/connect': only(ADMINISTRATION, ({ user }) => {
      if (!mailboxOf(user.propertyId)) fail(409, 'Primero guarda las credenciales de Google.', 'NOT_CONFIGURED');
      // The request is bound to this user and building, so the callback needs nothing but the
      // state to know which mailbox to link.
      const { state } = consents.add({
        state: newToken(),
        code: newToken(),
        userId: user._id,
        propertyId: user.propertyId,
        until: clock.iso(CONSENT_WAITS),
      });
      return { authUrl: link(`/api/mail/consent?state=${state}`) };
    }),

    'GET /mail/consent': open(({ query }) => {
      const asked = consentFor(query.state);
      return asked ? consentPage(addressOf(asked.propertyId), asked, CALLBACK) : withoutConsent(query.state);
    }),

    'GET /mail/callback': open(({ query }) => {
      const asked = consentFor(query.state);
      if (!asked) return withoutConsent(query.state);
      // Used up before the code is compared, so a refusal or a wrong code also ends the request.
      // Another try has to start at `/mail/connect`.
      consents.change(asked, { isUsed: true });
      const mailbox = mailboxOf(asked.propertyId);
      if (mailbox && query.code === asked.code) {
        // The order of the spread matters. The two `NEVER` values serve only a mailbox without a
        // link; on reconnecting, the earlier link overwrites them and keeps its marks and
        // `agendaAt`. Address and expiry come last, so they are always renewed.
        mailbox.link = {
          syncedAt: NEVER,
          readAt: NEVER,
          ...mailbox.link,
          emailAddress: addressOf(asked.propertyId),
          until: clock.iso(PERMISSION),
        };
      }
      return new Redirect(INBOX);
    }),

    'POST /mail/disconnect': only(ADMINISTRATION, ({ user }) => {
      const mailbox = mailboxOf(user.propertyId);
      // The marks go with the link, so after a new connection the next synchronisation counts from
      // `NEVER` again.
      if (mailbox) mailbox.link = undefined;
    }),

    'POST /mail/sync': only(ADMINISTRATION, ({ user }) => {
      const connection = linked(user);
      const now = clock.iso();
      // Takes letters later than the last synchronisation and no later than now. With marks at
      // Monday and Tuesday noon, a letter of Monday noon was counted before, one of Tuesday noon
      // counts now, and one dated Wednesday waits.
      const added = threads
        .of(user.propertyId)
        .flatMap(({ letters }) => letters.filter(({ at }) => at > connection.syncedAt && at <= now));
      // Moved only after the filter above has run, since that reads the old mark.
      connection.syncedAt = now;
      const aiEnabled = hasAssistant(store, user.propertyId);
      // Without an assistant `readAt` stays behind while `syncedAt` advances, which is how letters
      // can have arrived and still be unread.
      if (aiEnabled) {
        connection.readAt = now;
        if (added.length) askAssistant(store, user, 'other', added, () => casesFor(user));
      }
      return { added: added.length, aiEnabled };
    }),

    'GET /mail/cases': only(ADMINISTRATION, ({ user }) => {
      const cases = casesFor(user);
      return { cases, actors: actorsIn(cases) };
    }),

    'GET /mail/agenda': only(ADMINISTRATION, ({ user, query }) => {
      // Looking at the agenda works with an expired permission; refreshing it doesn't.
      const connection = linked(user, { lapsed: !query.refresh });
      const build = () => agendaOf(threads.of(user.propertyId), connection, clock);
      if (query.refresh) {
        const agendaAt = clock.iso();
        // The time is set inside the callback, so a refusal by the assistant leaves the former
        // agenda time as it was.
        askAssistant(store, user, 'other', 'agenda', () => (connection.agendaAt = agendaAt));
      }
      return connection.agendaAt ? { agenda: build(), generatedAt: connection.agendaAt } : { agenda: [] };
    }),

    'PATCH /mail/cases/:threadId/esperando': only(ADMINISTRATION, ({ user, params, body }) => {
      const found = thread(params.threadId, user);
      threads.change(found, { waitsFor: text(body.esperandoA, 'esperando a', 100) });
    }),

    'PATCH /mail/cases/:threadId/archive': only(ADMINISTRATION, ({ user, params, body }) => {
      threads.change(thread(params.threadId, user), { isArchived: flag(body.archived) });
    }),

    'POST /mail/cases/:threadId/reply': only(ADMINISTRATION, ({ user, params, body }) => {
      const found = thread(params.threadId, user);
      const guideline = optional(body.lineamiento, text, 'indicación', 1000);
      // Taken from the built cases rather than the thread, because `puedeResponder` and
      // `esperandoA` are worked out there. A thread without a case is refused like one that
      // expects no reply.
      const known = casesFor(user).find(({ threadId }) => threadId === found._id);
      if (!known?.puedeResponder) fail(409, 'Este caso no espera una respuesta.', 'NO_REPLY');
      const building = store.properties.get(user.propertyId)?.name ?? '';
      return askAssistant(store, user, 'other', [found.subject, guideline], () =>
        draftReply(found, { guideline, waitsFor: known.esperandoA, building }),
      );
    }),
  };
});

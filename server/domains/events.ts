/*
 * Serves the classes and events that are held through reservations: finding them, joining and
 * leaving them, and changing them. An event has no table of its own: it is the `event` part of a
 * reservation, and the reservation's id serves as the event's. Routes for one event load it
 * through `find`, or `findComing` if it must not have begun, which apply `maySee`; they then
 * change the stored object in place and answer with `show`, which fits the result to the person
 * asking. The number of people is counted anew from the registrations each time, so there is no
 * total to keep in step.
 */
import type { Event } from '@/api/events';
import type { EventFields } from '@/api/reservations';
import {
  changes,
  domain,
  fail,
  fullName,
  HOUR,
  isAdministration,
  isManager,
  need,
  sum,
  whole,
  type Me,
} from '../domain';
import { reservationTable } from './reservations';
import { checkCapacity, eventChecks, placesIn } from './reservations/booking';
import type { StoredEvent, StoredReservation } from './reservations/records';
import { spaceFor, spaceTable } from './spaces/records';

/** The reservation behind a class or event. */
type OpenBooking = StoredReservation & { event: StoredEvent };

/**
 * The organiser's own people take up places too but are stored apart from the registrations: 2 of
 * their own and households of 3 and 1 make 6.
 */
const peopleOf = ({ registrants, ownUnitParticipants = 0 }: StoredEvent) =>
  ownUnitParticipants + sum(registrants, ({ peopleCount }) => peopleCount);

const isOrganiser = ({ userId }: OpenBooking, user: Me) => userId === user._id;
/**
 * Wider than being the organiser: a manager may change the event and see who comes, but the
 * organiser's own number stays with the organiser.
 */
const mayManage = (booking: OpenBooking, user: Me) => isOrganiser(booking, user) || isManager(user);
/** Somebody's registration, or that of another person of their current unit: a household registers once. */
const registrationOf = ({ event: { registrants } }: OpenBooking, user: Me) =>
  registrants.find(({ unitId, since }) => unitId === user.unitId && user.hadUnit(unitId, since)) ??
  registrants.find(({ userId }) => userId === user._id);

/** Whether somebody takes part in a neighbor's class: it is then listed among their own reservations. */
export const hasJoined = (booking: StoredReservation, user: Me) =>
  maySee(booking, user) && !isOrganiser(booking, user) && !!registrationOf(booking, user);

/** While an event waits for approval, only its organiser and the administration see it. */
const maySee = (booking: StoredReservation, user: Me): booking is OpenBooking =>
  !!booking.event &&
  (booking.status === 'PENDING'
    ? isOrganiser(booking as OpenBooking, user) || isAdministration(user)
    : booking.status === 'ACTIVE' || booking.status === 'COMPLETED');

export const events = domain(({ store, clock, notify, uploads }) => {
  const bookings = store.table(reservationTable);
  const spaces = store.table(spaceTable);

  // Uses the same words as the lookup in `find`, so a hidden event can't be told from a missing
  // one.
  const gone = () => fail(404, 'Este evento ya no está disponible.', 'NOT_FOUND');
  // The id may be undefined, when a share code matched no booking. The result is narrowed to a
  // booking that has an event, which the functions below rely on.
  const find = (id: string | undefined, user: Me): OpenBooking => {
    const booking = bookings.need(id, user, 'Este evento ya no está disponible.');
    return maySee(booking, user) ? booking : gone();
  };
  const startOf = ({ startTime }: OpenBooking) => Date.parse(startTime);
  /** For what can be changed only before it begins. */
  const findComing = (id: string, user: Me) => {
    const booking = find(id, user);
    // The very moment of the start counts as begun. As `find` runs first, an event the person
    // can't see answers 404 and not this 409.
    if (startOf(booking) <= clock.now()) fail(409, 'Este evento ya empezó.', 'STARTED');
    return booking;
  };

  // Puts the organiser first, but only if people of their own come; with 0 there is no entry. The
  // flag is undefined for the others, and so is the name if the person isn't found.
  const rosterOf = ({ userId, event }: OpenBooking) => {
    const organiser = { userId: userId ?? '', peopleCount: event.ownUnitParticipants ?? 0, isOrganizer: true };
    return [...(organiser.peopleCount ? [organiser] : []), ...event.registrants].map((each) => {
      const person = store.people.named(each.userId);
      const { peopleCount } = each;
      return {
        userId: each.userId,
        name: person && fullName(person),
        peopleCount,
        isOrganizer: 'isOrganizer' in each || undefined,
      };
    });
  };

  const show = (booking: OpenBooking, user: Me): Event => {
    const { _id, startTime, endTime, status } = booking;
    // Takes out the three fields that not everybody may see, so that they return only under the
    // conditions below. The rest is spread into the answer: a field added to the stored event
    // reaches everyone who sees it unless it is taken out here too.
    const { registrants, shareCode, ownUnitParticipants, ...event } = booking.event;
    const stored = spaces.get(booking.spaceId);
    const space = stored && spaceFor(user, stored, clock.day());
    const creator = store.people.named(booking.userId);
    const mine = registrationOf(booking, user);
    const canManage = mayManage(booking, user);
    // Also gives the places left: with a maximum of 10 and 5 registered, 5. Without a maximum,
    // that field stays undefined.
    const registeredPeople = peopleOf(booking.event);
    return {
      ...event,
      _id,
      startTime,
      endTime,
      registeredPeople,
      canManage,
      creator,
      spaceId: space && { _id: space._id, name: space.name },
      spaceName: space?.name,
      spaceIcon: space?.icon ?? undefined,
      spaceImageUrl: space?.imageUrl,
      spaceDescription: space?.description,
      spaceSecurityInstructions: space?.securityInstructions,
      spotsLeft: event.maxCapacity ? event.maxCapacity - registeredPeople : undefined,
      isRegistered: !!mine,
      myPeopleCount: mine?.peopleCount,
      ownUnitParticipants: canManage ? ownUnitParticipants : undefined,
      registrants: canManage || event.registrantsPublic ? rosterOf(booking) : undefined,
      // An event can't be shared before it is approved, since it may never take place.
      shareCode: status === 'PENDING' ? undefined : shareCode,
    };
  };
  const answer = (booking: OpenBooking, user: Me) => ({ event: show(booking, user) });

  /** 409 when there is no room for a registration that grows from `before` to `wanted` people. */
  const takeRoom = ({ event }: OpenBooking, wanted: number, before: number) => {
    // A maximum that is missing or 0 means no limit. The count already includes the `before`
    // people, which is why only the growth is compared with what is left.
    const left = (event.maxCapacity || Infinity) - peopleOf(event);
    // Keeping or lowering a number passes even when the event is full. With 10 places taken, 8 to
    // 8 or 8 to 5 is accepted, and 8 to 9 is refused.
    if (wanted <= before || wanted - before <= left) return;
    if (left <= 0) fail(409, 'El evento está completo.', 'FULL');
    fail(409, left === 1 ? 'Queda 1 lugar libre.' : `Quedan ${left} lugares libres.`, 'FULL');
  };

  // Routes that name an event look it up before they check anything else, so a hidden one answers
  // 404 whatever else was sent.
  return {
    /** Upcoming events, and past ones that the person took part in, which stay among their reservations. */
    'GET /events': ({ user }) => ({
      events: bookings
        .of(user.propertyId)
        .filter((each) => maySee(each, user))
        .filter((each) => each.endTime > clock.iso() || registrationOf(each, user))
        .sort((a, b) => a.startTime.localeCompare(b.startTime))
        .map((each) => show(each, user)),
    }),
    'GET /events/:id': ({ user, params }) => answer(find(params.id, user), user),
    'GET /events/code/:code': ({ user, params }) => {
      // This matches the code alone. The booking then goes through `find` by its id, which decides
      // whether this person may see it.
      const booking = bookings.find(({ event }) => event?.shareCode === params.code);
      return answer(find(booking?._id, user), user);
    },

    'POST /events/:id/register': ({ user, params, body }) => {
      const booking = findComing(params.id, user);
      const peopleCount = whole(body.peopleCount, 'cantidad de personas', { min: 1, max: 9999 });
      const { unitId } = user;
      need(unitId, 'Solo quien tiene una unidad puede inscribirse.');
      // Only the organiser and the administration get this far with a pending event; for others
      // `find` has already answered 404.
      if (booking.status === 'PENDING') fail(409, 'Este evento espera la aprobación de la administración.', 'PENDING');
      if (isOrganiser(booking, user)) fail(409, 'Eres el responsable de este evento.', 'ORGANISER');

      const mine = registrationOf(booking, user);
      // Must come before any change, so that a refusal leaves the registration as it was. A new
      // one starts from 0 people.
      takeRoom(booking, peopleCount, mine?.peopleCount ?? 0);
      // The entry keeps its first `userId` and `since`, even if another person of the household
      // changes the number, and no notice is sent.
      if (mine) mine.peopleCount = peopleCount;
      else {
        // The unit and the time are stored because `registrationOf` needs both to recognise the
        // registration for others of the household.
        booking.event.registrants.push({ userId: user._id, unitId, peopleCount, since: clock.iso() });
        notify(
          { user: booking.userId ?? [], property: booking.propertyId },
          {
            type: 'EVENT_REGISTERED',
            title: `Nueva inscripción: ${booking.event.description}`,
            message: `${user.name} · ${peopleCount === 1 ? '1 persona' : `${peopleCount} personas`}`,
            data: { eventId: booking._id },
            preference: 'reservations',
          },
        );
      }
      return answer(booking, user);
    },

    'PATCH /events/:id/unregister': ({ user, params }) => {
      const booking = findComing(params.id, user);
      const { event } = booking;
      const mine = registrationOf(booking, user);
      // With a start at 10:00 and a cut-off of 3 hours, leaving works up to and including 07:00.
      // Without a cut-off it works until the start. Someone who isn't registered skips this, so
      // repeating a successful request still succeeds later.
      if (mine && clock.now() > startOf(booking) - (event.registrationCutoffHours ?? 0) * HOUR) {
        fail(409, 'Ya pasó el plazo para darte de baja.', 'TOO_LATE');
      }
      // Compares the objects themselves; if there was no registration, nothing is removed.
      event.registrants = event.registrants.filter((each) => each !== mine);
      return answer(booking, user);
    },

    'PATCH /events/:id/own-participants': ({ user, params, body }) => {
      const booking = findComing(params.id, user);
      // Stricter than the other changes: a manager who isn't the organiser is refused.
      need(isOrganiser(booking, user));
      const count = whole(body.ownUnitParticipants, 'participantes', { min: 0, max: 9999 });
      // These people share the maximum with the registrations, so raising their number needs free
      // places as well.
      takeRoom(booking, count, booking.event.ownUnitParticipants ?? 0);
      booking.event.ownUnitParticipants = count;
      return answer(booking, user);
    },

    'PATCH /events/:id': ({ user, params, body }) => {
      const booking = findComing(params.id, user);
      need(mayManage(booking, user));
      // The organiser's own number has its own route, which checks for room, so its check isn't
      // passed on here.
      const { ownUnitParticipants, ...checks } = eventChecks;
      const sent = changes<EventFields>(body, checks);
      // A merged copy, so that the fields are checked together as they would end up. The stored
      // event stays untouched until all checks have passed.
      const next = { ...booking.event, ...sent };
      // The area's capacity only limits a change that raises it: the administration may have allowed more before.
      const space = spaces.get(booking.spaceId);
      // No maximum counts as infinite: removing a limit of 10 raises it, while sending 20 over 20
      // does not.
      const grows = (next.maxCapacity ?? Infinity) > (booking.event.maxCapacity ?? Infinity);
      checkCapacity(next, grows && space ? placesIn(space, booking.rentalOption) : undefined, user);
      const people = peopleOf(booking.event);
      // A maximum equal to the number registered is allowed. With 6 people, 6 passes and 5 is
      // refused.
      if (sent.maxCapacity && sent.maxCapacity < people) {
        fail(409, `Ya hay ${people} personas inscritas: el cupo máximo no puede ser menor.`, 'CAPACITY');
      }
      Object.assign(booking.event, sent);
      return answer(booking, user);
    },

    'POST /events/:id/cover': ({ user, params, file }) => {
      const booking = findComing(params.id, user);
      need(mayManage(booking, user));
      // Without an image `fail` ends the request before the assignment, so the former cover stays.
      booking.event.coverUrl = file('image', 'image')?.url ?? fail(400, 'Falta la imagen.', 'INVALID');
      return answer(booking, user);
    },
    'DELETE /events/:id/cover': ({ user, params }) => {
      const booking = findComing(params.id, user);
      need(mayManage(booking, user));
      // Read before the field is deleted, since the upload is removed by its address.
      const { coverUrl } = booking.event;
      delete booking.event.coverUrl;
      uploads.remove(coverUrl);
      return answer(booking, user);
    },
  };
});

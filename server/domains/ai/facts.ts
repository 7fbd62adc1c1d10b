/*
 * Answers people's questions about their own packages, reservations and visits, and about the
 * building's spaces. Four lookups fetch from the app's routes with the person's call and return
 * data; the answers built on them return a Reply in the language of the given words. Reservations
 * and visits are first brought to the common form Coming, so that one function can narrow them by
 * day and list them. Nothing is kept between calls, so an answer reflects the moment of the
 * question.
 */
import type { Package } from '@/api/packages';
import type { Unit, UserRef } from '@/api/records';
import type { Reservation } from '@/api/reservations';
import type { Space } from '@/api/spaces';
import type { Visit } from '@/api/visits';
import { money, unitLabel, type Call, type Tools } from '../../domain';
import type { ActionBook } from './actions';
import type { Reply } from './reply';
import { dayIn, namedIn } from './understand';
import { ended, type Words } from './words';

/** An upcoming reservation or visit of the person's own. */
export interface Coming {
  _id: string;
  /**
   * The space's name, or the names of all visitors of one visit joined by spaces. The wording to
   * show is in text.
   */
  name: string;
  time: string;
  text: string;
  isPending?: boolean;
}

/** What the assistant knows: it calls the same routes as the person's app, with the same rights. */
export function factBook({ clock, callFor }: Tools, actions: ActionBook, words: Words) {
  const { say, listed } = words;

  const spacesFor = async (call: Call) =>
    (await callFor<{ spaces: Space[] }>(call, 'GET /spaces?activeOnly=true')).spaces;

  // Earliest first, without those that have begun. Times are compared as strings, which works as
  // long as both sides are ISO instants in the same format.
  async function bookingsOf(call: Call): Promise<Coming[]> {
    const { reservations } = await callFor<{ reservations: Reservation[] }>(call, 'GET /reservations/my-reservations');
    return reservations
      .filter(({ status, startTime }) => (status === 'ACTIVE' || status === 'PENDING') && startTime > clock.iso())
      .sort((one, other) => one.startTime.localeCompare(other.startTime))
      .map((each) => {
        const space = each.spaceId as Space;
        // The route delivers the whole space in spaceId, whereas bookingWords is given its id.
        const text = actions.bookingWords({ ...each, spaceId: space._id });
        return { _id: each._id, name: space.name, time: each.startTime, text, isPending: each.status === 'PENDING' };
      });
  }

  async function visitsOf(call: Call): Promise<Coming[]> {
    const { visits } = await callFor<{ visits: Visit[] }>(call, 'GET /visits/my-visits?status=PENDING');
    // Keeps the visits that this person registered, should the route also list those of others.
    // Nothing is filtered by time: a visit stays here while it is pending, even if its hour has
    // passed.
    return visits
      .filter(({ createdBy }) => (createdBy as UserRef | undefined)?._id === call.user._id)
      .map(({ _id, visitors, expectedDate }) => {
        const names = visitors.map(({ name }) => name);
        return { _id, name: names.join(' '), time: expectedDate, text: actions.visitWords(names, expectedDate) };
      });
  }

  const packagesOf = async (call: Call) =>
    (await callFor<{ packages: Package[] }>(call, 'GET /packages/my-packages')).packages.filter(
      ({ status }) => status !== 'DELIVERED',
    );

  /** The upcoming ones; if the message names a day, only that day's. */
  function all(said: string, coming: Coming[], title: string, none: string): Reply {
    const day = dayIn(said, clock.day());
    const meant = coming.filter(({ time }) => !day || clock.dayOf(time) === day);
    // The text in none comes without its full stop, because a day may follow it; the sentence is
    // closed after that.
    if (!meant.length) return { message: ended(day ? `${none} ${words.day(day)}` : none) };
    const waits = say('(por aprobar)', '(to be approved)');
    return {
      message: listed(
        title,
        meant.map(({ text, isPending }) => (isPending ? `${text} ${waits}` : text)),
      ),
    };
  }

  /** A note for a suspended space, since its usual hours don't hold then. */
  function suspended({ suspension }: Space): string {
    // Days are compared as strings, and both ends belong to the suspension: from 2027-03-01 to
    // 2027-03-03, the note appears on the 3rd and is gone on the 4th.
    if (!suspension || clock.day() < suspension.startDate || suspension.endDate < clock.day()) return '';
    const last = words.day(suspension.endDate);
    // The English day may begin with "on", which can't follow "until".
    return say(` (área suspendida hasta ${last})`, ` (suspended until ${last.replace(/^on /, '')})`);
  }

  return {
    spacesFor,
    bookingsOf,
    visitsOf,
    packagesOf,

    async packages(call: Call, _said: string, units: readonly Unit[]): Promise<Reply> {
      const waiting = (await packagesOf(call)).filter(
        ({ unitId }) => !units.length || units.some(({ _id }) => _id === (unitId as Unit)._id),
      );
      if (!waiting.length)
        return { message: say('No tienes paquetes por retirar.', 'You have no packages to pick up.') };
      const lines = waiting.map(({ senderName, description, receivedAt, unitId }) => {
        // Named just for people with several units; otherwise this is false and the filter drops
        // it.
        const where = call.user.unitIds.length > 1 && `(${unitLabel(unitId as Unit)})`;
        const what = [`**${senderName}**`, description && `(${description})`, where].filter(Boolean).join(' ');
        return `${what}: ${say('llegó', 'arrived')} ${words.moment(receivedAt)}`;
      });
      const title =
        waiting.length === 1
          ? say('Tienes un paquete por retirar en recepción:', 'You have a package to pick up at the front desk:')
          : say(
              `Tienes ${waiting.length} paquetes por retirar en recepción:`,
              `You have ${waiting.length} packages to pick up at the front desk:`,
            );
      return { message: listed(title, lines) };
    },

    bookings: async (call: Call, said: string): Promise<Reply> =>
      all(
        said,
        await bookingsOf(call),
        say('Estas son tus reservas:', 'These are your reservations:'),
        say('No tienes reservas por venir', 'You have no upcoming reservations'),
      ),

    visits: async (call: Call, said: string): Promise<Reply> =>
      all(
        said,
        await visitsOf(call),
        say('Estas son tus visitas por llegar:', 'These are your upcoming visits:'),
        say('No tienes visitas por llegar', 'You have no upcoming visits'),
      ),

    /** The opening hours of the spaces that the message names, or of all. */
    async hours(call: Call, said: string): Promise<Reply> {
      const spaces = await spacesFor(call);
      if (!spaces.length) return { message: noSpaces(words) };
      const named = namedIn(said, spaces);
      const lines = (named.length ? named : spaces).map(
        (each) => `**${each.name}**: ${words.hoursOf(each)}${suspended(each)}`,
      );
      return { message: listed(say('Estos son los horarios:', 'These are the hours:'), lines) };
    },

    async space(call: Call, said: string): Promise<Reply | undefined> {
      const [space, other] = namedIn(said, await spacesFor(call));
      // Answers when exactly one space is named. With none, or with two or more, it returns
      // undefined and leaves the reply to the caller.
      if (!space || other) return undefined;
      const rentals = (space.rentalOptions ?? []).filter(({ isActive }) => isActive !== false);
      // Active rental options come before the space's own cost. Without them, a cost of "25" is
      // shown as money, while a missing cost (NaN) and zero both count as free.
      const price = rentals.length
        ? rentals.map(({ name, price }) => `${name} ${money(price)}`).join(', ')
        : Number(space.cost)
          ? money(Number(space.cost))
          : say('sin costo', 'free');
      const { capacity, usageRules } = space;
      // A capacity of zero or missing rules give a falsy entry, which is filtered out before
      // listing.
      const lines = [
        `${say('Precio', 'Price')}: ${price}`,
        capacity && say(`Capacidad: ${capacity} personas`, `Capacity: ${capacity} people`),
        usageRules && `${say('Reglas', 'Rules')}: ${usageRules}`,
      ];
      return {
        message: listed(
          `**${space.name}**`,
          lines.filter((line): line is string => !!line),
        ),
      };
    },
  };
}

export type FactBook = ReturnType<typeof factBook>;

export const noSpaces = ({ say }: Words) =>
  say('El edificio no tiene áreas que se puedan reservar.', 'The building has no areas that can be booked.');

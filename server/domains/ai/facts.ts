import type { Package, Reservation, Space, UserRef, Visit } from '../../../src/api/records';
import { money, type Call, type Tools } from '../../domain';
import type { ActionBook } from './actions';
import type { Reply } from './reply';
import { namedIn } from './understand';
import type { Words } from './words';

/** Something of the person's own that is still to come. */
export interface Coming {
  _id: string;
  name: string;
  time: string;
  text: string;
  isPending?: boolean;
}

/** What the assistant knows: it asks the same calls as the person's app, in their name, and so tells nobody more. */
export function factBook({ clock, callFor }: Tools, actions: ActionBook, words: Words) {
  const { say, listed } = words;

  const spacesFor = async (call: Call) =>
    (await callFor<{ spaces: Space[] }>(call, 'GET /spaces?activeOnly=true')).spaces;

  async function bookingsOf(call: Call): Promise<Coming[]> {
    const { reservations } = await callFor<{ reservations: Reservation[] }>(call, 'GET /reservations/my-reservations');
    return reservations
      .filter(({ status, startTime }) => (status === 'ACTIVE' || status === 'PENDING') && startTime > clock.iso())
      .sort((one, other) => one.startTime.localeCompare(other.startTime))
      .map((each) => {
        const space = each.spaceId as Space;
        const text = actions.bookingWords({ ...each, spaceId: space._id });
        return { _id: each._id, name: space.name, time: each.startTime, text, isPending: each.status === 'PENDING' };
      });
  }

  async function visitsOf(call: Call): Promise<Coming[]> {
    const { visits } = await callFor<{ visits: Visit[] }>(call, 'GET /visits/my-visits?status=PENDING');
    return visits
      .filter(({ createdBy }) => (createdBy as UserRef | undefined)?._id === call.user._id)
      .map(({ _id, visitors, expectedDate }) => {
        const names = visitors.map(({ name }) => name);
        return { _id, name: names.join(' '), time: expectedDate, text: actions.visitWords(names, expectedDate) };
      });
  }

  const all = (title: string, coming: Coming[]): Reply => ({
    message: listed(
      title,
      coming.map(({ text, isPending }) => (isPending ? `${text} ${say('(por aprobar)', '(to be approved)')}` : text)),
    ),
  });

  return {
    spacesFor,
    bookingsOf,
    visitsOf,

    async packages(call: Call): Promise<Reply> {
      const all = (await callFor<{ packages: Package[] }>(call, 'GET /packages/my-packages')).packages;
      const waiting = all.filter(({ status }) => status !== 'DELIVERED');
      if (!waiting.length)
        return { message: say('No tienes paquetes por retirar.', 'You have no packages to pick up.') };
      const lines = waiting.map(({ senderName, description, receivedAt }) => {
        const what = [`**${senderName}**`, description && `(${description})`].filter(Boolean).join(' ');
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

    async bookings(call: Call): Promise<Reply> {
      const coming = await bookingsOf(call);
      if (coming.length) return all(say('Estas son tus reservas:', 'These are your reservations:'), coming);
      return { message: say('No tienes reservas por venir.', 'You have no upcoming reservations.') };
    },

    async visits(call: Call): Promise<Reply> {
      const coming = await visitsOf(call);
      if (coming.length) return all(say('Estas visitas están por llegar:', 'These visits are yet to come:'), coming);
      return { message: say('No tienes visitas por llegar.', 'You have no visits to come.') };
    },

    /** Of the spaces that somebody names, or of all. */
    async hours(call: Call, said: string): Promise<Reply> {
      const spaces = await spacesFor(call);
      if (!spaces.length) return { message: noSpaces(words) };
      const named = namedIn(said, spaces);
      const lines = (named.length ? named : spaces).map((each) => `**${each.name}**: ${words.hoursOf(each)}`);
      return { message: listed(say('Estos son los horarios:', 'These are the hours:'), lines) };
    },

    async space(call: Call, said: string): Promise<Reply | undefined> {
      const [space, other] = namedIn(said, await spacesFor(call));
      if (!space || other) return undefined;
      const rentals = (space.rentalOptions ?? []).filter(({ isActive }) => isActive !== false);
      const price = rentals.length
        ? rentals.map(({ name, price }) => `${name} ${money(Number(price) || 0)}`).join(', ')
        : Number(space.cost)
          ? money(Number(space.cost))
          : say('sin costo', 'free');
      const { capacity, usageRules } = space;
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

import type { AISource } from '../../../src/api/ai';
import type { DayAvailability, Slot } from '../../../src/api/reservations';
import type { Package, Reservation, Space, UserRef, Visit } from '../../../src/api/records';
import { capital, instantAt, isAdministration, money, plain, type Call, type Tools } from '../../domain';
import { actionBook, type Action } from './actions';
import { answerFromDocuments, passOn } from './knowledge';
import { dayIn, namedIn, namesIn, timesIn } from './understand';
import { atHour, ended, hoursOf, joined, timeWords } from './words';

/** What is known so far of something that somebody wants done. */
export interface Draft {
  wants: Action['type'];
  spaceId?: string;
  day?: string;
  from?: string;
  to?: string;
  names?: string[];
}

export interface Reply {
  message: string;
  sources?: AISource[];
  /** Proposed: it is done once the person has said yes. */
  action?: Action;
  /** What it still waits to hear. */
  draft?: Draft;
}

const QUESTION =
  /^\W*(?:a |de |en )?(?:que|cual|cuales|como|cuando|cuant\w+|donde|quien|hay|what|which|how|when|where)\b/;
const STOP = /^\W*(?:no|nada|olvidalo|dejalo|ninguna?|never ?mind|nothing)\b.{0,15}$/;
const GREETING = /^\W*(?:hola|buen[oa]s(?: dias| tardes| noches)?|hello|hi)\W*$/;
/** So few words that ask nothing are no matter for the administration. */
const REMARK = 4;
const THANKS = /\b(?:gracias|thanks|thank you)\W*$/;
const CAN_DO =
  'Puedo decirte qué paquetes, reservas y visitas tienes, y los horarios de las áreas. También reservo un área, anuncio una visita o cancelo lo que ya no quieras.';

const PACKAGES =
  /\b(?:tengo|mis?|llego|llegaron|hay|retirar|pendientes?|have|my|pending)\b.*\b(?:paquetes?|encomiendas?|packages?|parcels?)\b/;
const CANCEL = /\b(?:cancel\w*|anul\w+)\b/;
const OWN_BOOKINGS =
  /\b(?:(?:mis|que|cuales|cuantas) reserva(?:s|ciones)|tengo (?:alguna )?reserva|my (?:reservations|bookings))\b/;
const OWN_VISITS = /\b(?:(?:mis|que|cuales|cuantas) visitas|my visit(?:or)?s)\b/;
const HOURS = /\b(?:horarios?|hours|a que hora (?:abren?|cierran?))\b/;
const SPACE_FACTS = /\b(?:cuesta|costo|precio|tarifa|capacidad|caben|reglas|normas|price|cost|rules)\b/;
const BOOK = /\b(?:reserva(?:r|me|rme)?|aparta(?:r|me|rme)?|book)\b/;
const VISIT = /\b(?:registr|anunci|register|announce)\w*\b|^\W*(?:\w+ ){0,3}(?:viene|vienen|vendra|vendran|espero a)\b/;

export const propose = (action: Action): Reply => ({ message: 'Revisa los datos y confirma si están bien.', action });

export function replies(tools: Tools) {
  const { clock, callFor } = tools;
  const words = timeWords(clock);
  const actions = actionBook(tools);

  const spacesFor = async (call: Call) =>
    (await callFor<{ spaces: Space[] }>(call, 'GET /spaces?activeOnly=true')).spaces;
  const nameAll = (named: readonly { name: string }[]) =>
    joined(
      named.map(({ name }) => `**${name}**`),
      'o',
    );
  const asList = (title: string, lines: string[]) => `${title}\n${lines.map((line) => `• ${line}`).join('\n')}`;

  async function packages(call: Call): Promise<Reply> {
    const all = (await callFor<{ packages: Package[] }>(call, 'GET /packages/my-packages')).packages;
    const waiting = all.filter(({ status }) => status !== 'DELIVERED');
    if (!waiting.length) return { message: 'No tienes paquetes por retirar.' };
    const lines = waiting.map(({ senderName, description, receivedAt }) => {
      const what = [`**${senderName}**`, description && `(${description})`].filter(Boolean).join(' ');
      return `${what}: llegó ${words.moment(receivedAt)}`;
    });
    const count = waiting.length === 1 ? 'un paquete' : `${waiting.length} paquetes`;
    return { message: asList(`Tienes ${count} por retirar en recepción:`, lines) };
  }

  /** What is still to come, of the person's own. */
  const bookingsOf = async (call: Call) => {
    const { reservations } = await callFor<{ reservations: Reservation[] }>(call, 'GET /reservations/my-reservations');
    return reservations
      .filter(({ status, startTime }) => (status === 'ACTIVE' || status === 'PENDING') && startTime > clock.iso())
      .sort((one, other) => one.startTime.localeCompare(other.startTime))
      .map((each) => {
        const space = each.spaceId as Space;
        const text = actions.bookingWords({ ...each, spaceId: space._id });
        return { _id: each._id, name: space.name, time: each.startTime, text, waits: each.status === 'PENDING' };
      });
  };
  const visitsOf = async (call: Call) => {
    const { visits } = await callFor<{ visits: Visit[] }>(call, 'GET /visits/my-visits?status=PENDING');
    return visits
      .filter(({ createdBy }) => (createdBy as UserRef | undefined)?._id === call.user._id)
      .map(({ _id, visitors, expectedDate }) => {
        const names = visitors.map(({ name }) => name);
        return { _id, name: names.join(' '), time: expectedDate, text: actions.visitWords(names, expectedDate) };
      });
  };

  async function hours(call: Call, said: string): Promise<Reply> {
    const spaces = await spacesFor(call);
    if (!spaces.length) return { message: 'El edificio no tiene áreas que se puedan reservar.' };
    const named = namedIn(said, spaces);
    const lines = (named.length ? named : spaces).map((each) => `**${each.name}**: ${hoursOf(each)}`);
    return { message: asList('Estos son los horarios:', lines) };
  }

  async function spaceFacts(call: Call, said: string): Promise<Reply | undefined> {
    const [space, other] = namedIn(said, await spacesFor(call));
    if (!space || other) return undefined;
    const packages = (space.rentalOptions ?? []).filter(({ isActive }) => isActive !== false);
    const price = packages.length
      ? packages.map(({ name, price }) => `${name} ${money(Number(price) || 0)}`).join(', ')
      : Number(space.cost)
        ? money(Number(space.cost))
        : 'sin costo';
    const lines = [
      `Precio: ${price}`,
      space.capacity && `Capacidad: ${space.capacity} personas`,
      space.usageRules && `Reglas: ${space.usageRules}`,
    ];
    return {
      message: asList(
        `**${space.name}**`,
        lines.filter((line): line is string => !!line),
      ),
    };
  }

  /** "de 6:00 a. m. a 9:00 a. m. y de 3:00 p. m. a 6:00 p. m." */
  const spansOf = (slots: Slot[]) => {
    const spans: Pick<Slot, 'startTime' | 'endTime'>[] = [];
    for (const { startTime, endTime } of slots) {
      if (spans.at(-1)?.endTime === startTime) spans.at(-1)!.endTime = endTime;
      else spans.push({ startTime, endTime });
    }
    return joined(spans.map(({ startTime, endTime }) => words.span(startTime, endTime)));
  };

  async function book(call: Call, said: string, former: Draft | undefined): Promise<Reply> {
    const { user } = call;
    if (!user.unitId && !isAdministration(user)) return { message: 'Solo quien tiene una unidad puede reservar.' };
    const spaces = await spacesFor(call);
    const named = namedIn(said, spaces);
    const { from, to } = timesIn(said);
    const draft: Draft = {
      ...{ ...former, wants: 'reservation' },
      spaceId: named.length === 1 ? named[0]._id : named.length ? undefined : former?.spaceId,
      day: dayIn(said, clock.day()) ?? former?.day,
      ...(from && { from, to }),
    };
    const space = spaces.find(({ _id }) => _id === draft.spaceId);
    if (!space) {
      const choice = named.length ? named : spaces;
      if (!choice.length) return { message: 'El edificio no tiene áreas que se puedan reservar.' };
      return { message: `¿Qué área quieres reservar: ${nameAll(choice)}?`, draft };
    }
    const isPaid = space.rentalOptions?.some(({ isActive }) => isActive !== false) || Number(space.cost) > 0;
    if (isPaid) {
      return {
        message: `**${space.name}** se reserva con el comprobante de pago. Hazlo en Reservas, donde puedes adjuntarlo.`,
      };
    }
    if (!draft.day) return { message: `¿Para qué día y a qué hora quieres **${space.name}**?`, draft };

    const day = await callFor<DayAvailability>(
      call,
      `GET /reservations/available-slots?spaceId=${space._id}&date=${draft.day}`,
    );
    const name = `**${space.name}**`;
    const on = words.day(draft.day);
    const another = { ...draft, day: undefined };
    if (day.suspended) return { message: `${name} está suspendida ${on}. ¿Qué otro día te sirve?`, draft: another };
    if (day.outsideWindow) {
      const last = day.maxDate ? ` Se puede hasta ${words.day(clock.dayOf(day.maxDate))}.` : '';
      return { message: `Todavía no se puede reservar ${name} para ${on}.${last} ¿Qué día quieres?`, draft: another };
    }
    if (day.maxReached) return { message: day.maxReachedMessage ?? `Ya no puedes reservar ${name} ese día.` };
    const free = (day.slots ?? []).filter(
      ({ state, available, mine }) => (state ?? 'FREE') === 'FREE' && available !== false && !mine,
    );
    if (!free.length)
      return { message: `${name} no tiene horarios libres ${on}. ¿Qué otro día te sirve?`, draft: another };
    const ask = { ...draft, from: undefined, to: undefined };
    const offer = `${capital(on)}, ${name} ${ended(`está libre ${spansOf(free)}`)} ¿A qué hora la quieres?`;
    if (!draft.from) return { message: offer, draft: ask };

    const start = free.findIndex(({ startTime }) => clock.timeOf(startTime) === draft.from);
    const end = draft.to ? free.findIndex(({ endTime }) => clock.timeOf(endTime) === draft.to) : start;
    const slots = free.slice(start, end + 1);
    const isWhole =
      start >= 0 && slots.length > 0 && slots.every((slot, at) => !at || slots[at - 1].endTime === slot.startTime);
    if (!isWhole)
      return {
        message: `${ended(`No se puede reservar ${draft.to ? 'ese horario' : atHour(draft.from)}`)} ${offer}`,
        draft: ask,
      };
    const most = space.allowMultiSlot ? space.maxSlotsPerReservation || Infinity : 1;
    if (slots.length > most) {
      const limit = most === 1 ? 'un turno' : `${most} turnos`;
      const minutes = space.slotDurationMinutes || 60;
      return {
        message: `En ${name} se permite ${limit} de ${minutes} minutos por reserva. ¿A qué hora la quieres?`,
        draft: ask,
      };
    }
    const [{ startTime }] = slots;
    return propose({ type: 'reservation', spaceId: space._id, startTime, endTime: slots.at(-1)!.endTime });
  }

  function announce({ user }: Call, said: string, former: Draft | undefined): Reply {
    if (!user.unitId) return { message: 'Solo quien tiene una unidad puede anunciar visitas.' };
    const names = former?.names ?? namesIn(said);
    const draft: Draft = {
      wants: 'visitor',
      names: names.length ? names : undefined,
      day: dayIn(said, clock.day()) ?? former?.day,
      from: timesIn(said).from ?? former?.from,
    };
    const isTimeMissing = !draft.day || !draft.from;
    if (!draft.names) {
      return { message: isTimeMissing ? '¿Quién viene, qué día y a qué hora?' : '¿Cómo se llama quien viene?', draft };
    }
    const who = joined(draft.names);
    if (!draft.day) return { message: `¿Qué día ${draft.from ? '' : 'y a qué hora '}viene ${who}?`, draft };
    if (!draft.from) return { message: `¿A qué hora viene ${who}?`, draft };
    return propose({ type: 'visitor', names: draft.names, expectedDate: instantAt(draft.day, draft.from) });
  }

  async function cancel(call: Call, said: string, former: Draft | undefined): Promise<Reply> {
    const isVisit = /\bvisit/.test(plain(said)) || former?.wants === 'cancel_visit';
    const all = isVisit ? await visitsOf(call) : await bookingsOf(call);
    if (!all.length) {
      return { message: isVisit ? 'No tienes visitas por llegar.' : 'No tienes reservas por venir.' };
    }
    const named = namedIn(said, all);
    const day = dayIn(said, clock.day());
    const { from } = timesIn(said);
    const meant = (named.length ? named : all).filter(
      ({ time }) => (!day || clock.dayOf(time) === day) && (!from || clock.timeOf(time) === from),
    );
    if (meant.length === 1) {
      const [{ _id }] = meant;
      return propose(
        isVisit ? { type: 'cancel_visit', visitId: _id } : { type: 'cancel_reservation', reservationId: _id },
      );
    }
    const choice = (meant.length ? meant : all).map(({ text }) => text);
    const question = isVisit ? '¿Cuál visita cancelo?' : '¿Cuál reserva cancelo?';
    return { message: asList(question, choice), draft: { wants: isVisit ? 'cancel_visit' : 'cancel_reservation' } };
  }

  async function listed(
    title: string,
    none: string,
    all: Promise<{ text: string; waits?: boolean }[]>,
  ): Promise<Reply> {
    const lines = (await all).map(({ text, waits }) => (waits ? `${text} (por aprobar)` : text));
    return { message: lines.length ? asList(title, lines) : none };
  }

  /** Answers only from what the person may see: it asks the same calls as their app, in their name. */
  return async function reply(call: Call, said: string, draft: Draft | undefined): Promise<Reply> {
    const heard = plain(said);
    const isQuestion = QUESTION.test(heard);
    if (draft && STOP.test(heard)) return { message: 'Está bien, lo dejo así.' };
    if (THANKS.test(heard)) return { message: 'Con gusto.' };
    if (GREETING.test(heard)) return { message: `¡Hola! ${CAN_DO}` };
    if (PACKAGES.test(heard)) return packages(call);
    if (CANCEL.test(heard) && !isQuestion) return cancel(call, said, undefined);
    if (OWN_BOOKINGS.test(heard))
      return listed('Estas son tus reservas:', 'No tienes reservas por venir.', bookingsOf(call));
    if (OWN_VISITS.test(heard))
      return listed('Estas visitas están por llegar:', 'No tienes visitas por llegar.', visitsOf(call));
    if (HOURS.test(heard)) return hours(call, said);
    if (!isQuestion) {
      if (BOOK.test(heard)) return book(call, said, draft?.wants === 'reservation' ? draft : undefined);
      if (VISIT.test(heard)) return announce(call, said, draft?.wants === 'visitor' ? draft : undefined);
      if (draft?.wants === 'reservation') return book(call, said, draft);
      if (draft?.wants === 'visitor') return announce(call, said, draft);
      if (draft) return cancel(call, said, draft);
    }
    const facts = SPACE_FACTS.test(heard) ? await spaceFacts(call, said) : undefined;
    const known = facts ?? answerFromDocuments(tools, call.user, said);
    if (known) return known;
    const isRemark = !isQuestion && heard.split(/\s+/).length < REMARK;
    return isRemark ? { message: `No te entendí. ${CAN_DO}` } : passOn(tools, call.user, said);
  };
}

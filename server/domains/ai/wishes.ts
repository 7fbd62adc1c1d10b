/*
 * Turns what a person writes, over one or more messages, into an action to confirm: a booking, an
 * announced visit or a cancellation. Each message is read together with the draft of the previous
 * reply, and the answer is either a question with an updated draft or a proposal. No state is kept
 * here between messages, so the caller has to hand the draft back. A booking goes from space to
 * day to hours and stops at the first thing that is missing or impossible. Nothing is booked or
 * cancelled by this code itself; it reads data and returns the proposed action.
 */
import type { DayAvailability, Slot } from '@/api/reservations';
import type { Space } from '@/api/spaces';
import { capital, HOUR, instantAt, isAdministration, MINUTE, plain, type Call, type Tools } from '../../domain';
import type { Action } from './actions';
import { noSpaces, type Coming, type FactBook } from './facts';
import type { Reply } from './reply';
import { dayIn, namedIn, namesIn, nthIn, partOf, timesIn, type Times } from './understand';
import { ended, type Words } from './words';

/** What the person has said so far about something that they want done. */
export interface Draft extends Times {
  wants: Action['type'];
  spaceId?: string;
  day?: string;
  names?: string[];
  /** The sentence that named the time. It is read again once the day is known, since "a las 8" may be over today. */
  timeSaid?: string;
  /** The ids of what the person was to choose from. */
  choices?: string[];
}

/**
 * What one message adds up to once it is merged with the former draft. `when` is spread into the
 * new draft as it stands.
 */
interface When {
  when: Times & Pick<Draft, 'day' | 'timeSaid'>;
  /** Whether this message said anything about the day or time. */
  isNew: boolean;
  /** A message that the day or hour doesn't exist, or ''. */
  wrong: string;
}

/** Names a visitor explicitly, which replaces a name that was misunderstood before. */
const IS_CALLED = /\b(?:se llaman?|name is|names are)\b/;

/**
 * Books, announces visitors and cancels: asks for what is missing, then proposes an action. With a `former` draft, a
 * sentence that adds nothing to it is about something else, and gets no reply here.
 */
export function wishBook({ clock, callFor }: Tools, facts: FactBook, words: Words) {
  const { say, joined } = words;

  // Returns the action inside the reply without carrying it out. Cancellations pass no draft,
  // because they have nothing left to refine.
  const propose = (action: Action, draft?: Draft): Reply => ({
    message: say('Revisa los datos y confirma si están bien.', 'Check the details, and confirm if they are right.'),
    action,
    draft,
  });

  /**
   * The day and time that the person has named so far. One that doesn't exist still replaces the former one: the
   * assistant asks for it again, and `wrong` says why.
   */
  function whenOf(said: string, former?: Draft): When {
    // Three cases: undefined (no day said) keeps the former day, null (a day that doesn't exist)
    // clears it, and a real day replaces it.
    const told = dayIn(said, clock.day());
    const day = told === undefined ? former?.day : (told ?? undefined);
    // The present time matters only if the day is today; for another day no hour is over yet.
    const passed = day === clock.day() ? clock.timeOf(clock.iso()) : undefined;
    // Of a booking in the evening, "mejor a las 8" doesn't mean the morning.
    const likely = former?.part ?? (former?.from && !told && former.from >= '18' ? 'evening' : undefined);
    // `isAsked` tells timesIn that the draft still lacks an hour, so this message may be the
    // answer to that question.
    const { from, to, part, minutes, isImpossible } = timesIn(said, {
      part: likely,
      passed,
      isAsked: !!former && !former.from,
    });
    const wrong = told === null ? words.noSuchDay : isImpossible ? words.noSuchHour : '';
    // A part of the day equal to `likely` was passed in from here, so it doesn't count as news. A
    // wrong day or hour does count: the person did answer, and must be told.
    const isNew = !!(wrong || told || from || minutes || (part && part !== likely));
    const timeSaid = from ? said : former?.timeSaid;
    // A new day without a new hour has the old sentence read again. If "a las 8" was said for
    // today and the day moves to tomorrow, `passed` is now undefined and the hour may come out
    // differently.
    const before = told && former?.from && timeSaid ? timesIn(timeSaid, { part, passed, isAsked: true }) : former;
    // An impossible hour also drops the former one, so that the question is asked again instead of
    // going on with an hour the person wanted to change.
    const hours = from || isImpossible ? { from, to } : { from: before?.from, to: before?.to };
    return { when: { ...hours, timeSaid, day, part, minutes: minutes ?? former?.minutes }, isNew, wrong };
  }

  /** "de 6:00 a. m. a 9:00 a. m. y de 3:00 p. m. a 6:00 p. m." */
  const spansOf = (slots: Slot[]) => {
    // Joins slots that touch, which needs them in order of time: 6–7, 7–8 and 15–16 become 6–8 and
    // 15–16. The spans are new objects, so that extending one leaves the slots unchanged.
    const spans: Pick<Slot, 'startTime' | 'endTime'>[] = [];
    for (const { startTime, endTime } of slots) {
      if (spans.at(-1)?.endTime === startTime) spans.at(-1)!.endTime = endTime;
      else spans.push({ startTime, endTime });
    }
    return joined(spans.map(({ startTime, endTime }) => words.between(startTime, endTime)));
  };

  const bold = ({ name }: Space) => `**${name}**`;

  // Settles which space is meant, then leaves day and time to bookOn. The administration may book
  // without a unit.
  async function book(call: Call, said: string, former?: Draft): Promise<Reply | undefined> {
    const { user } = call;
    if (!user.unitId && !isAdministration(user)) {
      return { message: say('Solo quien tiene una unidad puede reservar.', 'Only people with a unit can book.') };
    }
    const spaces = await facts.spacesFor(call);
    if (!spaces.length) return { message: noSpaces(words) };
    const chosen = nthIn(said, former?.choices ?? []);
    const named = chosen ? spaces.filter(({ _id }) => _id === chosen) : namedIn(said, spaces);
    // A choice from the list, such as "the second", is not read for a day or time as well, since
    // its number could be mistaken for one.
    const { when, isNew, wrong } = whenOf(chosen ? '' : said, former);
    if (former && !isNew && !named.length) return undefined;
    // One named space replaces the former one. Several leave it open, so that the question below
    // offers just those; none keeps the former.
    const spaceId = named.length === 1 ? named[0]._id : named.length ? undefined : former?.spaceId;
    const draft: Draft = { wants: 'reservation', spaceId, ...when };

    const space = spaces.find(({ _id }) => _id === spaceId);
    // Also reached when the draft's space is no longer among those this person can see. The ids
    // are stored in the order in which the question names them, which nthIn relies on.
    if (!space) {
      const choices = named.length ? named : spaces;
      const choice = joined(choices.map(bold), say('o', 'or'));
      const isUnknown = !named.length && namesIn(said).length > 0;
      const unknown = isUnknown ? say('No encuentro esa área. ', 'I can’t find that area. ') : '';
      const question = say(`¿Qué área quieres reservar: ${choice}?`, `Which area do you want: ${choice}?`);
      return { message: wrong + unknown + question, draft: { ...draft, choices: choices.map(({ _id }) => _id) } };
    }
    const reply = await bookOn(call, space, draft);
    return { ...reply, message: wrong + reply.message };
  }

  /** Checks whether the space can be booked on the draft's day, then goes on with the time. */
  async function bookOn(call: Call, space: Space, draft: Draft): Promise<Reply> {
    const name = bold(space);
    // A rental option counts as active unless it says otherwise. The reply for a paid space has no
    // draft, so the booking ends here.
    const isPaid = space.rentalOptions?.some(({ isActive }) => isActive !== false) || Number(space.cost) > 0;
    if (isPaid) {
      return {
        message: say(
          `${name} se reserva con el comprobante de pago. Hazlo en Nueva reserva, donde puedes adjuntarlo.`,
          `${name} is booked with a payment receipt. Do it in New reservation, where you can attach it.`,
        ),
      };
    }
    if (!draft.day) {
      const message = draft.from
        ? say(`¿Para qué día quieres ${name}?`, `For what day do you want ${name}?`)
        : say(`¿Para qué día y a qué hora quieres ${name}?`, `For what day and time do you want ${name}?`);
      return { message, draft };
    }

    const on = words.day(draft.day);
    // Clears the day but keeps space and hours, so that "el sábado" is enough of an answer.
    const anotherDay = (reason: string): Reply => ({
      message: `${ended(reason)} ${say('¿Qué otro día te sirve?', 'What other day suits you?')}`,
      draft: { ...draft, day: undefined },
    });
    // Days are year-month-day keys, so comparing them as text gives their order. This comes before
    // the request, which a past day doesn't need.
    if (draft.day < clock.day()) return anotherDay(say('Ese día ya pasó', 'That day is over'));
    const day = await callFor<DayAvailability>(
      call,
      `GET /reservations/available-slots?spaceId=${space._id}&date=${draft.day}`,
    );
    if (day.suspended) return anotherDay(say(`El área ${name} está suspendida ${on}`, `${name} is suspended ${on}`));
    if (day.outsideWindow) {
      const last = day.maxDate && words.day(clock.dayOf(day.maxDate));
      // In English the day's words may begin with "on", which doesn't fit after "The last day is";
      // "today" and "tomorrow" have no such start.
      const until = last ? say(` Se puede hasta ${last}.`, ` The last day is ${last.replace(/^on /, '')}.`) : '';
      return anotherDay(
        `${ended(say(`Todavía no se puede reservar ${name} para ${on}`, `${name} can’t be booked yet ${on}`))}${until}`,
      );
    }
    // No draft is returned, as neither another hour nor a missing detail would help on this day.
    if (day.maxReached) {
      const none = say(`Ya no puedes reservar ${name} ese día.`, `You can’t book ${name} again that day.`);
      return { message: day.maxReachedMessage ?? none };
    }
    // A slot without `state` or `available` counts as free. The person's own slots don't.
    const free = (day.slots ?? []).filter(
      ({ state, available, mine }) => (state ?? 'FREE') === 'FREE' && available !== false && !mine,
    );
    if (!free.length)
      return anotherDay(say(`${name} no tiene horarios libres ${on}`, `${name} has no free slots ${on}`));
    return bookAt(space, on, free, draft);
  }

  /** Finds the draft's time among the day's free slots. `on` is the day in words. */
  function bookAt(space: Space, on: string, free: Slot[], draft: Draft): Reply {
    const name = bold(space);
    // Offers the slots in the part of the day that was asked for, or all the free ones if none
    // falls in it.
    const meant = free.filter(({ startTime }) => partOf(clock.timeOf(startTime)) === draft.part);
    const spans = spansOf(meant.length ? meant : free);
    const offer = `${capital(on)}, ${name} ${ended(say(`está libre ${spans}`, `is free ${spans}`))}`;
    // Forgets the hours but keeps the day and the wished length, so a new start hour is enough.
    const anotherTime = (reason = ''): Reply => ({
      message: `${reason && `${ended(reason)} `}${offer} ${say('¿A qué hora quieres reservar?', 'What time do you want?')}`,
      draft: { ...draft, from: undefined, to: undefined },
    });
    if (!draft.from) return anotherTime();

    // Midnight may be said as 24:00, while the slots' times are compared as 00:00.
    const from = draft.from.replace('24:', '00:');
    const start = free.findIndex(({ startTime }) => clock.timeOf(startTime) === from);
    // The moment at which the wished length ends, in milliseconds: 18:00 and 120 minutes give
    // 20:00. An end hour that was said comes first; with neither, the booking is the one slot at
    // `start`.
    const length = draft.minutes && start >= 0 && Date.parse(free[start].startTime) + draft.minutes * MINUTE;
    const to = draft.to?.replace('24:', '00:') ?? (length ? clock.timeOf(new Date(length).toISOString()) : undefined);
    const end = to ? free.findIndex(({ endTime }) => clock.timeOf(endTime) === to) : start;
    const slots = free.slice(start, end + 1);
    // Each slot must begin where the one before ends. With 18–19 and 20–21 free, 18 to 21 is
    // refused, as 19–20 is taken. An unknown end gives -1 and so an empty slice, but an unknown
    // start could still yield slots, hence the check of `start`.
    const isWhole =
      start >= 0 && slots.length > 0 && slots.every((slot, at) => !at || slots[at - 1].endTime === slot.startTime);
    if (!isWhole) {
      const time = to ? say('ese horario', 'at that time') : words.atHour(from);
      return anotherTime(say(`No se puede reservar ${time}`, `It can’t be booked ${time}`));
    }
    // Without multiple slots the limit is one. With them, a missing or zero maximum means no
    // limit.
    const most = space.allowMultiSlot ? space.maxSlotsPerReservation || Infinity : 1;
    // The length is dropped along with the hours here. Otherwise 120 minutes in a space with
    // single 60-minute slots would exceed the limit again at any new hour.
    if (slots.length > most) {
      const minutes = space.slotDurationMinutes || 60;
      return {
        message: say(
          `En ${name} ${most === 1 ? 'se permite un turno' : `se permiten ${most} turnos`} de ${minutes} minutos por reserva. ¿A qué hora quieres reservar?`,
          `${name} allows ${most === 1 ? 'one slot' : `${most} slots`} of ${minutes} minutes per reservation. What time do you want?`,
        ),
        draft: { ...draft, from: undefined, to: undefined, minutes: undefined },
      };
    }
    const [{ startTime }] = slots;
    return propose({ type: 'reservation', spaceId: space._id, startTime, endTime: slots.at(-1)!.endTime }, draft);
  }

  function announce({ user }: Call, said: string, former?: Draft): Reply | undefined {
    if (!user.unitId) {
      const message = say(
        'Solo quien tiene una unidad puede registrar visitas.',
        'Only people with a unit can register visits.',
      );
      return { message };
    }
    // Once names are known, other words are not searched for more, unless the sentence says
    // outright what someone is called.
    const heard = !former?.names || IS_CALLED.test(plain(said)) ? namesIn(said) : [];
    const names = heard.length ? heard : former?.names;
    const { when, isNew, wrong } = whenOf(said, former);
    const { day, from } = when;
    if (former && !isNew && !heard.length) return undefined;
    const draft: Draft = { wants: 'visitor', names, ...when };
    if (!names) {
      const message =
        day && from
          ? say('¿Cómo se llama quien viene?', 'What is the visitor’s name?')
          : say('¿Quién viene, qué día y a qué hora?', 'Who is coming, on what day and at what time?');
      return { message: wrong + message, draft };
    }
    const who = joined(names);
    // A visit may still be announced up to an hour late: at 18:00, 17:00 is accepted and 16:59 is
    // over.
    const isOver = !!day && (day < clock.day() || (!!from && Date.parse(instantAt(day, from)) < clock.now() - HOUR));
    if (!day || isOver) {
      const reason = isOver ? say('Eso ya pasó. ', 'That is over. ') : wrong;
      const question = from
        ? say(`¿Qué día viene ${who}?`, `What day is ${who} coming?`)
        : say(`¿Qué día y a qué hora viene ${who}?`, `What day and time is ${who} coming?`);
      // Keeps the hour, if there is one, so that only the day has to be answered.
      return { message: reason + question, draft: { ...draft, day: undefined } };
    }
    if (!from) return { message: wrong + say(`¿A qué hora viene ${who}?`, `What time is ${who} coming?`), draft };
    return propose({ type: 'visitor', names, expectedDate: instantAt(day, from) }, draft);
  }

  async function cancel(call: Call, said: string, former?: Draft): Promise<Reply | undefined> {
    // An answer such as "la segunda" doesn't say what is being cancelled, so the draft decides
    // once there is one.
    const isVisit = former ? former.wants === 'cancel_visit' : /\bvisit/.test(plain(said));
    const all: Coming[] = await (isVisit ? facts.visitsOf(call) : facts.bookingsOf(call));
    if (!all.length) return isVisit ? facts.visits(call, '') : facts.bookings(call, '');
    // Read without the former draft: only this sentence narrows the list, as the draft of a
    // cancellation holds no day or hour.
    const { when, isNew, wrong } = whenOf(said);
    const { day, from } = when;
    // A day takes precedence over a position in the list, since a date can contain an ordinal too.
    const chosen = day ? undefined : nthIn(said, former?.choices ?? []);
    const named = chosen ? all.filter(({ _id }) => _id === chosen) : namedIn(said, all);
    if (former && !isNew && !named.length) return undefined;
    // Name, day and hour narrow the list together; whichever wasn't said lets everything through.
    const meant = (named.length ? named : all).filter(
      ({ time }) => (!day || clock.dayOf(time) === day) && (!from || clock.timeOf(time) === from),
    );
    // "Cancela la piscina" doesn't cancel the tennis court, even if that is the only reservation.
    const isOther = !!wrong || (!named.length && namesIn(said).length > 0);
    if (meant.length === 1 && !isOther) {
      const [{ _id }] = meant;
      return propose(
        isVisit ? { type: 'cancel_visit', visitId: _id } : { type: 'cancel_reservation', reservationId: _id },
      );
    }
    const question = isVisit
      ? say('¿Cuál visita cancelo?', 'Which visit should I cancel?')
      : say('¿Cuál reserva cancelo?', 'Which reservation should I cancel?');
    // If nothing matches, the whole list is offered again. Its order is also that of the stored
    // ids, so "the second" finds the second line.
    const choices = meant.length ? meant : all;
    return {
      message: words.listed(
        wrong + question,
        choices.map(({ text }) => text),
      ),
      draft: { wants: isVisit ? 'cancel_visit' : 'cancel_reservation', choices: choices.map(({ _id }) => _id) },
    };
  }

  return {
    propose,
    cancel,
    /** Starts a booking or a visit. An unfinished draft of the same kind goes on. */
    async begin(wants: 'reservation' | 'visitor', call: Call, said: string, draft?: Draft): Promise<Reply | undefined> {
      const make = wants === 'reservation' ? book : announce;
      // A draft with day, hour and subject was complete enough to propose, so a new wish starts
      // afresh instead of changing it.
      const isOpen = draft?.wants === wants && !(draft.day && draft.from && (draft.spaceId || draft.names));
      // "No, viene Elena" replaces the names given before.
      const isNamedAnew = wants === 'visitor' && namesIn(said).length > 0;
      const former = isOpen && (isNamedAnew ? { ...draft, names: undefined } : draft);
      // If the sentence adds nothing to the open draft, the first call gives undefined and the
      // sentence is read again as a new wish.
      return (former && (await make(call, said, former))) || make(call, said);
    },
    /** Reads a message as the answer to what the draft still lacks. */
    goOn: (call: Call, said: string, draft: Draft) =>
      draft.wants === 'reservation'
        ? book(call, said, draft)
        : draft.wants === 'visitor'
          ? announce(call, said, draft)
          : cancel(call, said, draft),
  };
}

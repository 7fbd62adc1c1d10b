/*
 * Turns one typed message into one reply by trying a fixed sequence of readings, where the first
 * that yields something wins. Small talk comes first, then the person's records and cancellations,
 * then bookings and visitors to announce, then area facts and the documents, and last the
 * administration. The readings are regular expressions over the text without capitals and accents,
 * and they overlap, so their order decides what a sentence means. An unfinished wish isn't stored
 * here: it comes in as `draft`, and goes on only if the reply carries it.
 */
import type { AISource } from '@/api/ai';
import { plain, type Call, type Me, type StoredUnit, type Tools } from '../../domain';
import type { Action, ActionBook } from './actions';
import { everybodyBook, seesEverybody } from './everybody';
import { factBook } from './facts';
import { answerFromDocuments, passOn } from './knowledge';
import { othersIn } from './others';
import { dayIn, namedIn, timesIn } from './understand';
import { wishBook, type Draft } from './wishes';
import type { Words } from './words';

export interface Reply {
  message: string;
  sources?: AISource[];
  /** A proposal: it is done once the person confirms it. */
  action?: Action;
  /** What is known so far of something that they want done. */
  draft?: Draft;
}

/** Begins a question about something. "¿Puedo reservar la cancha?" isn't one: it asks for something to be done. */
const QUESTION =
  /^\W*(?:a |de |en )?(?:que|cual|cuales|como|cuando|cuant\w+|donde|quien(?:es)?|hay|what|which|how|when|where|who|do i|(?:are|is) there)\b/;
/**
 * Matches only if nothing but filler follows: "No, gracias" stops, while "Cancela la reserva"
 * doesn't, because "la" isn't in the list.
 */
export const STOP =
  /^\W*(?:no|nada|olvidalo|dejalo|ninguna?|cancela(?:r|lo)?|never ?mind|nothing|cancel|forget it)\b(?:\W+(?:gracias|quiero|mejor|nada|no|asi|thanks|thank you))*\W*$/;
const GREETING =
  /^\W*(?:(?:hola|buen[oa]s?(?: dias?| tardes| noches)?|que tal|hello|hi|hey|good (?:morning|afternoon|evening))\b\W*)+$/;
const THANKS =
  /^\W*(?:(?:ok|bueno|listo|perfecto|no|si|muchas|muchisimas|mil|great)\W+)*(?:gracias|thanks|thank you)\b(?:\W*$|\W+(?:por|a ti|muy|mil|for|so much|very)\b)/;
const AGREED = /^\W*(?:ok(?:ay|ey)?|bueno|listo|perfecto|vale|entendido|great|perfect)\W*$/;
const HELP =
  /^\W*(?:ayuda|help)\W*$|\b(?:que (?:puedes|sabes) hacer|quien eres|eres un|what can you do|who are you|are you a)\b|^\W*(?:como|how) (?:\w+ ){0,3}(?:cancel|reserv|registr|anunci|book|announce)/;
/** A message of fewer words that asks nothing isn't passed on to the administration. */
const REMARK = 4;

const NOT =
  /\b(?:no|don'?t|do not) (?:(?:me|la|lo|quiero|want|to|need) )*(?:cancel|anul|reserv|apart|registr|anunci|book|announce)/;
const CHANGE =
  /\b(?:cambi|modific|muev|mover|change|move|reschedul)\w* (?:\w+ )?(?:reserva|visita|reservation|booking|visit)/;
const PACKAGES =
  /\b(?:teng?o|tienen?|mis?|lleg(?:o|aron|ado)|hay|retirar|recoger|pendientes?|dime|cuantos|have|has|my|pending|any)\b.*\b(?:paquetes?|encomiendas?|packages?|parcels?)\b|(?:^\W*|\b(?:que|what) )(?:paquetes|encomiendas|packages|parcels)\b|\blleg(?:o|aron|ado) (?:algo|alguna?)\b/;
const CANCEL = /\b(?:cancel\w*|anul\w+|borra\w*|elimina\w*|delete)\b/;
/**
 * "Reservas la cancha" is kept out by the last lookahead, since it asks for a booking rather than
 * for the list.
 */
const BOOKINGS =
  /\b(?:(?:mis|que|cuales|cuantas|hay) reserva(?:s|ciones)|(?:tengo|hay) (?:algo |alguna )?reserva(?:do)?|(?:my|what|which|any) (?:reservations|bookings))\b|^\W*(?:las )?reserva(?:s|ciones)\b(?! (?:la|el|un))/;
const VISITS =
  /^\W*(?:dime )?(?:las )?visitas\b|\b(?:(?:mis|que|cuales|cuantas) visitas|(?:my|what|which) visit(?:or)?s)\b/;
/**
 * "Mi visita es Ana" is excluded here because it announces somebody; `VISIT` matches it instead.
 */
const ANY_VISITS =
  /\b(?:hay|tengo|tienen?|viene|any|have|there) (?:alguna? |una |any )?(?:visitas?|visitantes?|visit(?:or)?s?)\b|\bmi visita\b(?! (?:es|se llama))/;
const WHO = /\b(?:quien(?:es)?|who)\b/;
const WHO_BOOKED = /\b(?:quien(?:es)?|who) (?:ha |han |has )?(?:reserv|book)/;
const NEIGHBORS = /\b(?:vecin[oa]s?|neighbou?rs?)\b/;
/** The administration asks about its own things, not the whole building's. */
const OWN = /\b(?:mis?|tengo|my|i)\b/;
const HOURS =
  /\b(?:horarios?|hours|a que hora (?:abren?|cierran?)|what time|(?:esta|estan|is|are)\b.* (?:abiert[oa]s?|cerrad[oa]s?|open|closed))\b/;
const SPACES = /\b(?:areas?|espacios?|spaces?)\b/;
const SPACE_FACTS = /\b(?:cuesta|costo|precio|tarifa|capacidad|caben|reglas|normas|price|cost|rules|capacity)\b/;
/** Also as it is often misspelt. */
const BOOK = /\b(?:re[scz]er?[vb]a\w*|reserve|aparta(?:r|me|rme)?|book)\b/;
/**
 * Too general to count alone: it means a booking only when the sentence also names an area, as in
 * "Quiero la cancha".
 */
const WANTS = /\b(?:[qk]u?iero|quisiera|necesito|dame|apunta(?:me)?|want|need) (?:la|el|una?|the|an?)\b/;
const FREE = /\b(?:libres?|disponibles?|free|available)\b/;
const VISIT = /\b(?:(?:registr|anunci|register|announce)\w*|mi visita (?:es|se llama))\b/;
/**
 * The lookbehind keeps "no viene" from counting as somebody coming.
 */
const COMES =
  /\b(?:(?<!no )(?:viene|vienen|vendra|vendran|van? a venir)|espero a|esperamos a|(?:is|are) coming|will come)\b/;
/**
 * Stems without an ending, so that "llegará" and "visitó" match too. Only questions are tested
 * against it.
 */
const VISITED = /\b(?:visit|lleg|arriv|coming)/;
/** "Viene Ana", "mi hermana viene a las 4", but not "el agua viene sucia". */
const isVisit = (heard: string, today: string) =>
  VISIT.test(heard) ||
  ANY_VISITS.test(heard) ||
  (COMES.test(heard) && (COMES.exec(heard)?.index === 0 || dayIn(heard, today) !== undefined || !!timesIn(heard).from));

/** The units that a message names. */
function unitsIn({ store }: Tools, { propertyId }: Me, heard: string) {
  // Joins "5-B" into "5b" before splitting. A message without letters or digits gives null, which
  // makes an empty set.
  const words = new Set(heard.replace(/(\d)-(?=[a-z]\b)/g, '$1').match(/[a-z\d]+/g));
  return store.units.of(propertyId).filter(({ number }) => {
    const name = plain(String(number));
    // A unit called "12" is never recognised, since that number could as well be an hour or a
    // date. It takes a letter or three digits in a row, like "5B" or "101".
    return /[a-z]|\d{3}/.test(name) && words.has(name);
  });
}

interface Heard {
  call: Call;
  /**
   * Keeps the capitals, by which `othersIn` recognises a name that has no account.
   */
  said: string;
  /** The same without capitals and accents. */
  heard: string;
  isQuestion: boolean;
  /** The units that it names. */
  units: StoredUnit[];
  /** The other people for whose things it asks by name. */
  others: ReturnType<typeof othersIn>;
  draft?: Draft;
}

/** Answers a message from what the person may see, or proposes what they want done. */
export function replies(tools: Tools, actions: ActionBook, words: Words) {
  const { say } = words;
  const facts = factBook(tools, actions, words);
  const everybody = everybodyBook(tools, facts, words);
  const wishes = wishBook(tools, facts, words);
  const canDo = (user: Me) =>
    seesEverybody(user)
      ? say(
          'Puedo decirte qué paquetes, reservas y visitas hay, los horarios de las áreas y lo que dicen los documentos del edificio.',
          'I can tell you what packages, reservations and visits there are, the hours of the areas and what the building’s documents say.',
        )
      : say(
          'Puedo decirte qué paquetes, reservas y visitas tienes, y los horarios de las áreas. También reservo un área, registro una visita o cancelo lo que ya no quieras.',
          'I can tell you what packages, reservations and visits you have, and the hours of the areas. I also book an area, register a visit or cancel what you no longer want.',
        );

  /** Greetings, thanks and the like, which need no knowledge of the building. */
  function smallTalk(heard: string, user: Me, draft?: Draft): string | undefined {
    // A bare "cancela" drops the draft if there is one. Without a draft it goes on, so that
    // `ofRecords` can treat it as a cancellation.
    if (STOP.test(heard) && (draft || !CANCEL.test(heard)))
      return say('Está bien, lo dejo así.', 'All right, I’ll leave it.');
    if (THANKS.test(heard) && !heard.includes('?')) return say('Con gusto.', 'You’re welcome.');
    // With a draft, "ok" may be the answer to what was just asked, so it is left for
    // `wishes.goOn`.
    if (AGREED.test(heard) && !draft) return say('Aquí estoy para lo que necesites.', 'I’m here if you need anything.');
    if (GREETING.test(heard)) return `${say('¡Hola!', 'Hello!')} ${canDo(user)}`;
    if (HELP.test(heard)) return canDo(user);
    // Has to come before the records: `CANCEL` also matches "no canceles mi reserva" and would
    // start the very cancellation that the person rules out.
    if (NOT.test(heard)) return say('Está bien, no hice nada.', 'All right, I did nothing.');
    if (!CHANGE.test(heard) || QUESTION.test(heard)) return undefined;
    return say(
      'No puedo cambiar lo que ya está hecho. Pídeme que lo cancele, y después que lo haga de nuevo.',
      'I can’t change what is already done. Ask me to cancel it, and then to do it again.',
    );
  }

  /** The kind of records that a sentence asks about. */
  async function recordsIn({ call, said, heard, isQuestion, others, draft }: Heard) {
    if (PACKAGES.test(heard)) return 'packages';
    if (BOOKINGS.test(heard) || WHO_BOOKED.test(heard)) return 'bookings';
    if (VISITS.test(heard)) return 'visits';
    // With a time and no question mark, "Tengo visita mañana a las 4" announces a visit.
    const asks = isQuestion || heard.includes('?') || !(draft || timesIn(heard).from);
    // Covers "¿Hay visitas?" and "¿Quién viene hoy?". While a draft is open, a plain "tengo
    // visita" isn't taken as a request for the list.
    if (asks && (ANY_VISITS.test(heard) || (WHO.test(heard) && COMES.test(heard)))) return 'visits';
    if (!isQuestion || !(COMES.test(heard) || VISITED.test(heard))) return undefined;
    // "¿Cuándo llega Ana?" is about visits only if Ana is another resident or holder, or one of
    // the asker's visitors. Otherwise the question stays open for the documents and the
    // administration.
    return others.length || namedIn(said, await facts.visitsOf(call)).length ? 'visits' : undefined;
  }

  /** Lists packages, reservations and visits, or cancels one. */
  async function ofRecords(sentence: Heard): Promise<Reply | undefined> {
    const { call, said, heard, isQuestion, units, others, draft } = sentence;
    const { role, unitIds } = call.user;
    // "¿Cuándo puedo cancelar?" asks for information and cancels nothing. A real cancellation
    // skips `recordsIn`, because "cancela mis reservas" would otherwise just list them.
    const isCancel = CANCEL.test(heard) && !isQuestion;
    const records = isCancel ? undefined : await recordsIn(sentence);
    if (!records && !isCancel) return undefined;
    // Null is a day that doesn't exist, such as 31 June, and puts a notice before the answer.
    // Undefined means that no day was named.
    const wrong = dayIn(said, tools.clock.day()) === null ? words.noSuchDay : '';
    /** Keeps the draft, so that whoever asks something in between can go on afterwards. */
    const told = ({ message }: Reply): Reply => ({ message: wrong + message, draft });
    // Guards have nothing of their own.
    if (records && seesEverybody(call.user) && (role === 'SECURITY' || !OWN.test(heard))) {
      // People recognised only by a capital letter have no unit and add none here. A unit named in
      // the message takes precedence over these.
      const theirs = tools.store.units.where(({ _id }) => others.some(({ unitId }) => unitId === _id));
      return told(await everybody[records](call, said, units.length ? units : theirs));
    }
    // Named units outweigh named people. One unit of the asker's among them is enough, so naming
    // 5B and 6A passes for somebody who has 5B. The refusal below also guards cancellations.
    const isOthers = units.length ? !units.some(({ _id }) => unitIds.includes(_id)) : others.length > 0;
    if (isOthers || NEIGHBORS.test(heard) || WHO_BOOKED.test(heard)) {
      return {
        message: say(
          'Solo puedo ayudarte con lo tuyo, no con lo de otras personas o unidades.',
          'I can only help you with what is yours, not with other people or units.',
        ),
      };
    }
    return records ? told(await facts[records](call, said, units)) : wishes.cancel(call, said);
  }

  async function known(call: Call, said: string, heard: string): Promise<Reply | undefined> {
    const named = namedIn(said, await facts.spacesFor(call));
    if (HOURS.test(heard) && (named.length || SPACES.test(heard))) return facts.hours(call, said);
    // Four words still count as brief here, whereas `isShort` in `reply` needs fewer than four.
    // "La cancha de tenis" therefore gets the area's facts, and longer sentences without a word
    // like "precio" go to the documents.
    const isBrief = heard.split(/\s+/).length <= REMARK;
    const space = SPACE_FACTS.test(heard) || isBrief ? await facts.space(call, said) : undefined;
    const found = space ?? answerFromDocuments(tools, call.user, said, words);
    if (found) return found;
    // "¿A qué hora abren?" names no area, so the hours are given only after the documents had
    // nothing to quote.
    return HOURS.test(heard) && isBrief ? facts.hours(call, said) : undefined;
  }

  return {
    propose: wishes.propose,

    async reply(call: Call, said: string, draft: Draft | undefined): Promise<Reply> {
      const heard = plain(said);
      // "¿Viene Ana mañana?" doesn't begin with a question word. Without the second half it would
      // be taken as announcing Ana.
      const isQuestion = QUESTION.test(heard) || (COMES.test(heard) && heard.includes('?'));
      const talk = smallTalk(heard, call.user, draft);
      if (talk) return { message: talk };
      const units = unitsIn(tools, call.user, heard);
      const spaces = await facts.spacesFor(call);
      const senders = (await facts.packagesOf(call)).map(({ senderName }) => ({ name: senderName }));
      // The asker's areas, senders and visitors go along so that a name shared with one of them
      // isn't mistaken for a neighbour's.
      const others = othersIn(tools, call.user, said, [...spaces, ...senders, ...(await facts.visitsOf(call))]);
      // Must run before the wishes, because `BOOK` also matches "mis reservas" and would begin a
      // new booking.
      const records = await ofRecords({ call, said, heard, isQuestion, units, others, draft });
      if (records) return records;
      const isAboutSpace = namedIn(said, spaces).length > 0;
      const isFree = isAboutSpace && FREE.test(heard);
      // "¿Cuándo está libre la cancha?" is a question, yet it is handled as the start of a
      // booking.
      if (!isQuestion || isFree) {
        const isBooking = BOOK.test(heard) || isFree || (isAboutSpace && WANTS.test(heard));
        const wants = isBooking ? 'reservation' : isVisit(heard, tools.clock.day()) ? 'visitor' : undefined;
        // Stricter than the check for records: only the current unit counts, not the person's
        // other units.
        const isElsewhere = units.length > 0 && !units.some(({ _id }) => _id === call.user.unitId);
        // Another unit matters only with "para" or "for", as it may be mentioned for some other
        // reason.
        if ((wants || draft) && isElsewhere && /\b(?:para|for)\b/.test(heard)) {
          return {
            message: say(
              'Solo puedo hacerlo para la unidad en la que estás ahora.',
              'I can only do it for the unit you are in now.',
            ),
          };
        }
        const begun = wants
          ? await wishes.begin(wants, call, said, draft)
          : draft && (await wishes.goOn(call, said, draft));
        // Undefined means that the message didn't serve the wish, so it is answered as information
        // below.
        if (begun) return begun;
      }
      // Tested only now, since a lone "7" can be the hour that a draft was waiting for.
      const isNothing = !/[a-z]{2}/.test(heard);
      const answer = isNothing ? undefined : await known(call, said, heard);
      // Hands the draft back, so that a question asked in between doesn't lose the booking or
      // visit.
      if (answer) return { ...answer, draft };
      const isShort = heard.split(/\s+/).length < REMARK;
      const asks = isQuestion || heard.includes('?');
      if (isNothing || (!asks && (isShort || draft))) {
        // A longer message also drops the draft: if it is sent again, it goes to the administration.
        const message = `${say('No te entendí.', 'I didn’t understand.')} ${canDo(call.user)}`;
        return { message, draft: isShort ? draft : undefined };
      }
      // Reached by unanswered questions of any length, and by statements of four words or more
      // when no draft is open.
      return passOn(tools, call.user, said, words);
    },
  };
}

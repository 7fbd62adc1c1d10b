/*
 * Serves the chat with the assistant and carries out an offered action after its confirmation. A
 * message joins the person's current conversation; a reply is worked out from it and from the
 * draft in states, and a reply with an action becomes a Proposal, whose id the app gets. The
 * confirm and reject routes take that id together with the session. The outcome, done or rejected,
 * is kept on the proposal, so repeated or competing requests get the same answer.
 */
import { domain, fail, Failure, need, plain, table, text, type Call } from '../../domain';
import { askAssistant, hasAssistant } from '../aiConfig';
import { actionBook, type Action } from './actions';
import { conversationBook, type Conversation } from './conversations';
import { replies, STOP, type Reply } from './reply';
import type { Draft } from './wishes';
import { languageOf, wordsOf, type Language } from './words';

/** An action that the assistant has offered. It runs once, when the same person confirms it. */
interface Proposal {
  _id: string;
  conversationId: string;
  userId: string;
  propertyId: string;
  /**
   * The person's unit at the time of the offer. If it differs at the confirmation, nothing is
   * done, since the action was meant for the other unit.
   */
  unitId?: string;
  action: Action;
  language: Language;
  /** The assistant's message, once the person has rejected it. */
  rejected?: string;
  /** The assistant's message, once the person has confirmed it. */
  done?: Promise<string>;
}
const proposalTable = table<Proposal>();

/**
 * Tested on the plain form of the message, hence no accents or capitals. The whole message must be
 * a yes: «si, por favor» matches, but «si, pero a las 7» doesn't and goes on to be read as a
 * change.
 */
const YES =
  /^\W*(?:si|ok|okay|claro|dale|listo|confirm(?:o|ar|a|ado)?|esta bien|de acuerdo|hazlo|yes|sure|do it)\b(?:\W+(?:si|por favor|gracias|claro|confirmo|confirma|hazlo|reserva|please|thanks))*\W*$/;

export const ai = domain((tools) => {
  const { store, clock } = tools;
  const book = conversationBook(tools);
  const proposals = store.table(proposalTable);
  const speaker = (language: Language) => {
    const words = wordsOf(language, clock);
    const actions = actionBook(tools, words);
    return { ...words, actions, ...replies(tools, actions, words) };
  };
  const speakers = { es: speaker('es'), en: speaker('en') };
  /** The language of each conversation's last message, and what the person has begun to ask for. */
  const states = new WeakMap<Conversation, { language: Language; draft?: Draft }>();

  const tell = (conversation: Conversation, content: string, sources?: Reply['sources']) =>
    book.say(conversation, { role: 'assistant', content, sources });

  /** The conversation's last proposal, if it was neither confirmed nor rejected. */
  const openProposalIn = ({ _id }: Conversation) => {
    const last = proposals.where(({ conversationId }) => conversationId === _id).at(-1);
    // Looks at the newest proposal alone: once it is settled, an older one left open doesn't come
    // back. done is set as soon as a run starts, so a proposal being carried out isn't open
    // either.
    return last?.done || last?.rejected ? undefined : last;
  };

  const proposalOf = ({ user, params, body }: Call) => {
    const proposal = proposals.need(params.id, user);
    need(proposal.userId === user._id);
    if (proposal.conversationId !== body.sessionId) fail(409, 'Esa acción es de otra conversación.', 'OTHER_SESSION');
    return { proposal, conversation: book.conversations.need(proposal.conversationId, user) };
  };

  /** Returns a refusal (status below 500) as a message, too: the same call would be refused again. */
  const run = async (call: Call, { unitId, action, language }: Proposal): Promise<string> => {
    const { say, actions } = speakers[language];
    if (unitId !== call.user.unitId) {
      return say(
        'No lo hice, porque cambiaste de unidad. Pídemelo de nuevo desde aquí.',
        'I didn’t do it, because you changed units. Ask me again from here.',
      );
    }
    try {
      return await actions.run(call, action);
    } catch (failure) {
      if (!(failure instanceof Failure) || failure.status >= 500) throw failure;
      return `${say('No se pudo hacer.', 'It could not be done.')} ${failure.message}`;
    }
  };
  // A second rejection returns the stored text and adds no further message to the conversation.
  const reject = (proposal: Proposal, conversation: Conversation) =>
    (proposal.rejected ??= tell(
      conversation,
      speakers[proposal.language].say('Está bien, no hice nada.', 'All right, I did nothing.'),
    ).content);

  return {
    'GET /ai/session': ({ user }) => ({ session: book.current(user._id, user.propertyId) }),
    'POST /ai/session/new': ({ user }) => {
      const current = book.current(user._id, user.propertyId);
      // An empty conversation is used again, so repeated calls don't pile up empty ones.
      return { session: current.messages.length ? book.begin(user) : current };
    },

    'POST /ai/message': async (call) => {
      const { user, body } = call;
      const said = text(body.message, 'mensaje');
      const conversation = book.current(user._id, user.propertyId);
      book.say(conversation, { role: 'user', content: said });
      const sessionId = conversation._id;
      const { draft, language: before } = states.get(conversation) ?? {};
      const language = languageOf(said, before);
      const { say, actions, propose, reply } = speakers[language];
      const only = (content: string) => ({ type: 'message', message: tell(conversation, content).content, sessionId });
      if (!hasAssistant(store, user.propertyId)) {
        return only(
          say('El asistente no está activado en este edificio.', 'The assistant is not switched on in this building.'),
        );
      }
      if (!user.propertyId) {
        return only(
          say(
            'No estás en ningún edificio. Cuando tengas uno, te ayudo con él.',
            'You are in no building. Once you have one, I will help you with it.',
          ),
        );
      }

      // The app asks for confirmation in a window. Whoever answers in the chat instead has closed it, or it never came.
      const heard = plain(said);
      const open = openProposalIn(conversation);
      // Returns before the state is set, so the draft outlives the rejection: «mejor a las 7»
      // after a «no» can still change what was asked for. STOP counts here just while a proposal
      // is open.
      if (open && STOP.test(heard)) return { type: 'message', message: reject(open, conversation), sessionId };
      const offered = YES.test(heard) ? open : undefined;
      const answer = offered ? propose(offered.action, draft) : await reply(call, said, draft);
      // The reply has been awaited above, because the callback must hand it over at once: the
      // result is used here without await.
      const { message, sources, action } = askAssistant(store, user, 'chat', said, () => answer);
      states.set(conversation, { language, draft: answer.draft });
      tell(conversation, message, sources);
      if (!action) return { type: 'message', message, sources, sessionId };
      const { _id: userId, propertyId, unitId } = user;
      const proposal = { conversationId: sessionId, userId, propertyId, unitId, action, language };
      // After a yes in the chat, the open proposal's id is given again. A new record would leave
      // two that could both be confirmed.
      const { _id: toolCallId } = offered ?? proposals.add(proposal);
      const displayData = { type: action.type, confirmationMessage: actions.question(action) };
      return { type: 'confirmation_required', message, toolCallId, displayData, sessionId };
    },

    'POST /ai/confirm/:id': async (call) => {
      const { proposal, conversation } = proposalOf(call);
      // A rejected proposal stays rejected: a late confirmation gets the text of the rejection and
      // runs nothing.
      if (proposal.rejected) return { message: proposal.rejected };
      // If the response got lost and the app asks again, it gets the same one.
      proposal.done ??= run(call, proposal).then(
        (message) => {
          // Setting the state without a draft ends the request. A later «mejor a las 8» then has
          // nothing to change, and the language of the proposal carries on.
          states.set(conversation, { language: proposal.language });
          return tell(conversation, message).content;
        },
        (failure) => {
          // Reached by failures that run doesn't turn into a message, such as those with status
          // 500 or above. Forgetting the promise opens the proposal again; if it were kept, each
          // new attempt would get the same failure.
          proposal.done = undefined;
          throw failure;
        },
      );
      return { message: await proposal.done };
    },

    'POST /ai/reject/:id': async (call) => {
      const { proposal, conversation } = proposalOf(call);
      // The person confirmed it before, but the response got lost.
      if (proposal.done) return { message: await proposal.done };
      return { message: reject(proposal, conversation) };
    },

    'POST /ai/speech-to-text': () =>
      fail(501, 'La transcripción de voz no está configurada en el servidor.', 'NO_TRANSCRIPTION'),
  };
});

import { domain, fail, Failure, need, plain, table, text, type Call } from '../../domain';
import { hasAssistant } from '../aiConfig';
import { askAssistant } from '../stats/aiUsage';
import { actionBook, type Action } from './actions';
import { conversationBook, type Conversation } from './conversations';
import { propose, replies, type Draft, type Reply } from './reply';

export { bringAnswer } from './conversations';

/** What the assistant has offered to do, as it understood it. Only a yes from the same person runs it, once. */
interface Proposal {
  _id: string;
  conversationId: string;
  userId: string;
  propertyId: string;
  unitId?: string;
  action: Action;
  /** What was told once it was decided. */
  rejected?: string;
  done?: Promise<string>;
}
const proposalTable = table<Proposal>();

const YES = /^\W*(?:si|ok|dale|confirm(?:o|ar|a)|esta bien|yes)\b.{0,15}$/;

export const ai = domain((tools) => {
  const { store } = tools;
  const book = conversationBook(tools);
  const proposals = store.table(proposalTable);
  const actions = actionBook(tools);
  const replyTo = replies(tools);
  /** What each conversation waits to hear. */
  const drafts = new WeakMap<Conversation, Draft>();

  const say = (conversation: Conversation, content: string, sources?: Reply['sources']) =>
    book.say(conversation, { role: 'assistant', content, sources });

  /** The last one, if nobody has decided on it. */
  const openProposalIn = ({ _id }: Conversation) => {
    const last = proposals.where(({ conversationId }) => conversationId === _id).at(-1);
    return last?.done || last?.rejected ? undefined : last;
  };

  const proposalOf = ({ user, params, body }: Call) => {
    const proposal = proposals.need(params.id, user);
    need(proposal.userId === user._id);
    if (proposal.conversationId !== body.sessionId) fail(409, 'Esa acción es de otra conversación.', 'OTHER_SESSION');
    return { proposal, conversation: book.conversations.need(proposal.conversationId, user) };
  };

  /** A refusal is an answer, too: asked again, it would be the same. */
  const run = async (call: Call, { unitId, action }: Proposal): Promise<string> => {
    if (unitId !== call.user.unitId) return 'No lo hice, porque cambiaste de unidad. Pídemelo de nuevo desde aquí.';
    try {
      return await actions.run(call, action);
    } catch (failure) {
      if (!(failure instanceof Failure) || failure.status >= 500) throw failure;
      return `No se pudo hacer. ${failure.message}`;
    }
  };

  return {
    'GET /ai/session': ({ user }) => ({ session: book.current(user._id, user.propertyId) }),
    'POST /ai/session/new': ({ user }) => {
      const current = book.current(user._id, user.propertyId);
      return { session: current.messages.length ? book.begin(user) : current };
    },

    'POST /ai/message': async (call) => {
      const { user, body } = call;
      const said = text(body.message, 'mensaje');
      const conversation = book.current(user._id, user.propertyId);
      book.say(conversation, { role: 'user', content: said });
      const sessionId = conversation._id;
      if (!hasAssistant(store, user.propertyId)) {
        const { content } = say(conversation, 'El asistente no está activado en este edificio.');
        return { type: 'message', message: content, sessionId };
      }

      // Whoever says yes here never saw the question, or has closed it.
      const offered = YES.test(plain(said)) ? openProposalIn(conversation) : undefined;
      const reply = offered ? propose(offered.action) : await replyTo(call, said, drafts.get(conversation));
      const { message, sources, action, draft } = askAssistant(store, user, 'chat', said, () => reply);
      if (draft) drafts.set(conversation, draft);
      else drafts.delete(conversation);
      say(conversation, message, sources);
      if (!action) return { type: 'message', message, sources, sessionId };
      const { _id: userId, propertyId, unitId } = user;
      const proposal = { conversationId: sessionId, userId, propertyId, unitId, action };
      const { _id: toolCallId } = offered ?? proposals.add(proposal);
      const displayData = { type: action.type, confirmationMessage: actions.question(action) };
      return { type: 'confirmation_required', message, toolCallId, displayData, sessionId };
    },

    'POST /ai/confirm/:id': async (call) => {
      const { proposal, conversation } = proposalOf(call);
      if (proposal.rejected) return { message: proposal.rejected };
      // Asked twice, since the first answer got lost, it tells the same again.
      proposal.done ??= run(call, proposal).then(
        (message) => say(conversation, message).content,
        (failure) => {
          proposal.done = undefined;
          throw failure;
        },
      );
      return { message: await proposal.done };
    },

    'POST /ai/reject/:id': async (call) => {
      const { proposal, conversation } = proposalOf(call);
      // It was confirmed, but the person never heard of it.
      if (proposal.done) return { message: await proposal.done };
      proposal.rejected ??= say(conversation, 'Está bien, no hice nada.').content;
      return { message: proposal.rejected };
    },

    'POST /ai/speech-to-text': () =>
      fail(501, 'La transcripción de voz no está configurada en el servidor.', 'NO_TRANSCRIPTION'),
  };
});

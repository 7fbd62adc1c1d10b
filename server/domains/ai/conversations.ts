import type { AIMessage } from '@/api/ai';
import { newId, table, type Me, type Tools } from '../../domain';
import { questionTable } from '../aiQuestions';
import { languageOf, sayIn, type Say } from './words';

/** A person's conversation with the assistant of one building. The newest of them is the current one. */
export interface Conversation {
  _id: string;
  userId: string;
  /** Missing where the person is in no building. */
  propertyId?: string;
  createdAt?: string;
  messages: AIMessage[];
}

/** The demo neighbor asked something that the administration has since answered with a file. */
export const conversationTable = table<Conversation>(({ store, building, people }) => {
  const { _id: userId } = people.neighbor;
  const asked = store.table(questionTable).find((each) => each.askedById === userId && each.status === 'ANSWERED');
  if (!asked) return [];
  const { question, answer, answerMedia: media, createdAt, answeredAt = createdAt } = asked;
  const said = (role: AIMessage['role'], timestamp: string, content: string) => ({
    _id: newId(),
    role,
    timestamp,
    content,
  });
  const messages = [
    said('user', createdAt, question),
    said('assistant', createdAt, passedOn(sayIn('es'))),
    { ...said('assistant', answeredAt, answerWords(question, answer)), media },
  ];
  return [{ userId, propertyId: building._id, createdAt, messages }];
});

export const notFound = (say: Say) =>
  say(
    'No encontré la respuesta en los documentos del edificio.',
    'I didn’t find the answer in the building’s documents.',
  );
/** The reply when the documents don't answer a question. */
export const passedOn = (say: Say) =>
  `${notFound(say)} ${say(
    'Le pasé tu pregunta a la administración: su respuesta te llegará aquí.',
    'I passed your question on to the administration: their answer will reach you here.',
  )}`;

/** The message with the administration's answer. It quotes the question, which may be from days ago. */
export const answerWords = (question: string, answer?: string) => {
  const say = sayIn(languageOf(question));
  const title = say(`La administración respondió a «${question}»`, `The administration answered “${question}”`);
  return [title, answer].filter(Boolean).join('\n\n');
};

type Said = Pick<AIMessage, 'role' | 'content' | 'media' | 'sources'>;

export function conversationBook({ store, clock }: Pick<Tools, 'store' | 'clock'>) {
  const conversations = store.table(conversationTable);
  const begin = (userId: string, propertyId?: string) =>
    conversations.add({ userId, propertyId: propertyId || undefined, messages: [] });
  return {
    conversations,
    begin: (user: Me) => begin(user._id, user.propertyId),
    current: (userId: string, propertyId: string): Conversation =>
      conversations.where((each) => each.userId === userId && (each.propertyId ?? '') === propertyId).at(-1) ??
      begin(userId, propertyId),
    say({ messages }: Conversation, said: Said): AIMessage {
      const message = { _id: newId(), timestamp: clock.iso(), ...said };
      messages.push(message);
      return message;
    },
  };
}

/** Puts the administration's answer into the asker's current conversation. */
export function bringAnswer(
  tools: Pick<Tools, 'store' | 'clock'>,
  asker: { userId: string; propertyId: string },
  answer: Pick<AIMessage, 'content' | 'media'>,
) {
  const book = conversationBook(tools);
  book.say(book.current(asker.userId, asker.propertyId), { role: 'assistant', ...answer });
}

import type { AIQuestion } from '../../src/api/ai';
import { domain, HOUR, MANAGERS, oneOf, only, optional, table, type Stored } from '../domain';

/** A question that the assistant passed on to the administration. */
type StoredQuestion = Omit<Stored<AIQuestion>, 'askedById'> & {
  propertyId: string;
  askedById: string;
  answeredAt?: string;
};

export const questionTable = table<StoredQuestion>(({ building, people, clock }) => [
  {
    propertyId: building._id,
    question: '¿Puedo instalar un toldo en el balcón?',
    status: 'PENDING',
    askedById: people.owner._id,
    createdAt: clock.iso(-5 * HOUR),
  },
  {
    propertyId: building._id,
    question: '¿Dónde dejo los muebles viejos?',
    status: 'ANSWERED',
    askedById: people.resident._id,
    createdAt: clock.iso(-28 * HOUR),
    answeredAt: clock.iso(-4 * HOUR),
  },
]);

export const aiQuestions = domain(({ store, embed }) => {
  const questions = store.table(questionTable);
  return {
    'GET /ai/questions': only(MANAGERS, ({ user, query }) => {
      const status = optional(query.status, oneOf, ['PENDING', 'ANSWERED'], 'estado');
      return {
        questions: questions
          .of(user.propertyId)
          .filter((each) => !status || each.status === status)
          .map((each) => embed(each, 'askedById')),
      };
    }),
  };
});

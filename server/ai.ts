/*
 * Holds the questions that wait for the administration or were answered by it, and lists those of
 * the caller's own property. The journal in `activities.ts` reads the same table and takes its
 * dates from it.
 */
import { domain, only, table } from './domain';

/** A question that the assistant passed on to the administration. */
export interface StoredQuestion {
  _id: string;
  propertyId: string;
  question: string;
  status: 'PENDING' | 'ANSWERED';
  askedById: string;
  createdAt?: string;
  /**
   * Missing while the question is pending; the journal goes by this date, not by `status`.
   */
  answeredAt?: string;
}

export const questionTable = table<StoredQuestion>('aiQuestions', ({ building, people, clock }) => [
  {
    propertyId: building._id,
    question: '¿Puedo instalar un toldo en el balcón?',
    status: 'PENDING',
    askedById: people.owner._id,
    createdAt: clock.iso(-5 * 3_600_000),
  },
  {
    propertyId: building._id,
    question: '¿Dónde dejo los muebles viejos?',
    status: 'ANSWERED',
    askedById: people.resident._id,
    createdAt: clock.iso(-28 * 3_600_000),
    answeredAt: clock.iso(-4 * 3_600_000),
  },
]);

/**
 * Without `status` in the query all questions of the property come back; a value that matches none
 * gives an empty list.
 */
export const ai = domain(({ store, embed }) => ({
  'GET /ai/questions': only(['ADMIN', 'BOARD', 'SUPER_ADMIN'], ({ user, query }) => ({
    questions: store
      .table(questionTable)
      .of(user.propertyId)
      .filter((each) => !query.status || each.status === query.status)
      .map((each) => embed(each, 'askedById')),
  })),
}));

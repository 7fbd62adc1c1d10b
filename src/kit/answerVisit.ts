import { visitsAPI, type Visit } from '@/api/visits';
import { afterLostAnswer } from './forms/lostAnswer';

export type VisitAnswer = 'approve' | 'reject';

/** The statuses that a visit may have after each answer. */
const AFTER: Record<VisitAnswer, Visit['status'][]> = {
  approve: ['PENDING', 'CHECKED_IN'],
  reject: ['CANCELLED', 'REJECTED'],
};

/** Lets in or turns away a visitor who waits at the gate. */
export const answerVisit = ({ _id }: Visit, answer: VisitAnswer) =>
  visitsAPI.validateByOwner(_id, answer).catch(
    afterLostAnswer(async () => {
      const now = (await visitsAPI.getMyVisits()).visits?.find((visit) => visit._id === _id);
      return now && AFTER[answer].includes(now.status);
    }),
  );

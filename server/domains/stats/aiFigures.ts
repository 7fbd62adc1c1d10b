/*
 * Adds up the use of the assistants from an instant on, once for all buildings together and once
 * for each. Both tables are cut to the period first, and the same function then turns any
 * selection of their rows into figures. Buildings without use stay in the list with zeros.
 */
import type { AiUsage } from '@/api/stats';
import { sum, type Store } from '../../domain';
import { aiUseTable, assistantOf } from '../aiConfig';
import { questionTable } from '../aiQuestions';

/** How much the buildings' assistants were used since an instant, the busiest building first. */
export function usageOf(store: Store, since: string): Required<AiUsage> {
  const recent = <T extends { createdAt: string }>(each: T) => each.createdAt >= since;
  const uses = store.table(aiUseTable).where(recent);
  const escalated = store.table(questionTable).where(recent);

  // People are counted once per selection, so the total of `activeUsers` can be less than the sum
  // over the buildings: somebody active in two of them is one person in the total.
  const figuresOf = (own: typeof uses, questions: typeof escalated) => ({
    interactions: own.length,
    activeUsers: new Set(own.map(({ userId }) => userId)).size,
    escalations: questions.length,
    inputTokens: sum(own, ({ inputTokens }) => inputTokens),
    outputTokens: sum(own, ({ outputTokens }) => outputTokens),
  });
  const count = (kind: (typeof uses)[number]['kind']) => uses.filter((each) => each.kind === kind).length;

  return {
    totals: {
      ...figuresOf(uses, escalated),
      chat: count('chat'),
      comunicado: count('comunicado'),
      calendar: count('calendar'),
      expediente: count('expediente'),
      gym: count('gym'),
      broker: count('broker'),
    },
    buildings: store.properties
      .all()
      .map(({ _id, name }) => {
        const isOwn = (each: { propertyId: string }) => each.propertyId === _id;
        const figures = figuresOf(uses.filter(isOwn), escalated.filter(isOwn));
        return { propertyId: _id, name, provider: assistantOf(store, _id).provider, ...figures };
      })
      .sort((one, other) => other.interactions - one.interactions),
  };
}

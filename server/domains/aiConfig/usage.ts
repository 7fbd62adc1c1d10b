import { DAY, HOUR, table, type Me, type Store } from '../../domain';
import { needAssistant } from './records';

/** What the assistant was used for. "other", such as summaries, has no figure of its own and counts among all uses. */
type AiUseKind = 'chat' | 'comunicado' | 'calendar' | 'expediente' | 'gym' | 'broker' | 'other';

interface AiUse {
  _id: string;
  createdAt: string;
  propertyId: string;
  userId: string;
  kind: AiUseKind;
  inputTokens: number;
  outputTokens: number;
}

/** Three weeks of the demo building: the administration writes with it, residents ask it. */
export const aiUseTable = table<AiUse>(({ building, second, people, clock }) => {
  const used = (
    daysAgo: number,
    who: keyof typeof people,
    kind: AiUseKind,
    inputTokens: number,
    outputTokens: number,
  ) => ({
    propertyId: who === 'twohomes' ? second._id : building._id,
    userId: people[who]._id,
    kind,
    inputTokens,
    outputTokens,
    createdAt: clock.iso(-daysAgo * DAY - HOUR),
  });
  return [
    used(0, 'owner', 'chat', 412, 96),
    used(0, 'admin', 'comunicado', 188, 240),
    used(1, 'resident', 'chat', 380, 71),
    used(1, 'resident', 'chat', 455, 120),
    used(2, 'board', 'other', 1630, 410),
    used(3, 'admin', 'calendar', 690, 130),
    used(4, 'neighbor', 'chat', 402, 88),
    used(5, 'twohomes', 'comunicado', 175, 210),
    used(6, 'owner', 'broker', 320, 260),
    used(9, 'admin', 'expediente', 540, 390),
    used(12, 'admin', 'gym', 870, 1920),
    used(16, 'director', 'chat', 398, 102),
    used(21, 'twohomes', 'chat', 366, 64),
    used(45, 'admin', 'comunicado', 201, 255),
  ];
});

const LETTERS_A_TOKEN = 4;
const tokensOf = (said: unknown) =>
  Math.ceil((typeof said === 'string' ? said : JSON.stringify(said ?? '')).length / LETTERS_A_TOKEN);

/**
 * Every use of a building's assistant goes through this: it refuses when the assistant is off, and records the use once
 * there is an answer. `return askAssistant(store, user, 'chat', question, () => ({ message: … }))`. Only the length of
 * question and answer is stored.
 */
export function askAssistant<A>(store: Store, user: Me, kind: AiUseKind, asked: unknown, answer: () => A): A {
  const { _id: userId, propertyId } = user;
  needAssistant(store, propertyId);
  const answered = answer();
  // The operator may be in no building: then the use counts for none.
  if (propertyId) {
    const tokens = { inputTokens: tokensOf(asked), outputTokens: tokensOf(answered) };
    store.table(aiUseTable).add({ propertyId, userId, kind, ...tokens });
  }
  return answered;
}

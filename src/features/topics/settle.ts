import { afterLostAnswer } from '@/kit/forms/lostAnswer';

/** How a page reads and shows the record that its actions change. */
interface Page<Answer, R> {
  read: () => Promise<Answer>;
  recordIn: (answer: Answer) => R;
  show: (record: R) => void;
}

/**
 * Awaits an action and shows the record from its answer: `settle(reportAPI.updateStatus(id, 'CERRADO'), isClosed)`. If
 * the answer got lost, the record is read again, and `isDone` tells from it whether the action succeeded.
 */
export type Settle<Answer, R> = (action: Promise<Answer>, isDone: (now: R) => boolean) => Promise<R>;

export const settleOn =
  <Answer, R>({ read, recordIn, show }: Page<Answer, R>): Settle<Answer, R> =>
  async (action, isDone) => {
    const look = async () => {
      const now = await read();
      return isDone(recordIn(now)) && now;
    };
    const record = recordIn(await action.catch(afterLostAnswer(look)));
    show(record);
    return record;
  };

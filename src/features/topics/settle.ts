import { afterLostAnswer } from '@/kit/forms/lostAnswer';

/** A record on a page on which several people act. */
interface Page<Answer, R> {
  /** Asks how it stands. */
  read: () => Promise<Answer>;
  recordIn: (answer: Answer) => R;
  show: (record: R) => void;
}

/**
 * Shows what an act has made of the record: `settle(reportAPI.updateStatus(id, 'CERRADO'), isClosed)`. When its answer
 * got lost, `isDone` tells from the record whether it was done.
 */
export type Settle<Answer, R> = (act: Promise<Answer>, isDone: (now: R) => boolean) => Promise<R>;

export const settleOn =
  <Answer, R>({ read, recordIn, show }: Page<Answer, R>): Settle<Answer, R> =>
  async (act, isDone) => {
    const look = async () => {
      const now = await read();
      return isDone(recordIn(now)) && now;
    };
    const record = recordIn((await act.catch(afterLostAnswer(look))) as Answer);
    show(record);
    return record;
  };

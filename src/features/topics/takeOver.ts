import { afterLostAnswer } from '../../kit/lostAnswer';

/** The record on a screen on which several people act. */
export interface Shown<R> {
  read: () => Promise<R>;
  show: (record: R) => void;
}

/**
 * Shows what an act has made of a record. When its answer got lost, `isDone` tells from the record whether it was done.
 */
export async function takeOver<R>(
  { read, show }: Shown<R>,
  answer: Promise<R>,
  isDone: (now: R) => boolean,
): Promise<R> {
  const record = await answer.catch(
    afterLostAnswer(async () => {
      const now = await read();
      return isDone(now) && now;
    }),
  );
  show(record);
  return record;
}

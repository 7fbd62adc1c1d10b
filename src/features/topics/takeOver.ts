import { toAsyncDataError } from '../../kit/asyncDataError';
import { afterLostAnswer } from '../../kit/lostAnswer';

/** The record on a screen on which several people act. */
export interface Shown<R> {
  read: () => Promise<R>;
  show: (record: R) => void;
  /** Quietly loads how it stands. */
  catchUp: () => void;
}

/** When the server says no, since somebody else was quicker, the screen catches up with them. */
export async function orCatchUp<R>(answer: Promise<R>, catchUp: () => void): Promise<R> {
  try {
    return await answer;
  } catch (failure) {
    if (toAsyncDataError(failure).status === 409) catchUp();
    throw failure;
  }
}

/**
 * Shows what an act has made of a record. When its answer got lost, `isDone` tells from the record whether it was done.
 */
export async function takeOver<R>(
  { read, show, catchUp }: Shown<R>,
  answer: Promise<R>,
  isDone: (now: R) => boolean,
): Promise<R> {
  const settled = answer.catch((failure) =>
    afterLostAnswer(failure, async () => {
      const now = await read();
      return isDone(now) ? now : undefined;
    }),
  );
  const record = await orCatchUp(settled, catchUp);
  show(record);
  return record;
}

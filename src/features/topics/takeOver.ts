import { toAsyncDataError } from '../../kit/asyncDataError';
import { afterLostAnswer } from '../../kit/lostAnswer';

/** The record on a screen on which several people act. */
export interface Shown<R> {
  read: () => Promise<R>;
  show: (record: R) => void;
  /** Quietly loads how it stands. */
  catchUp: () => void;
}

/**
 * Shows what an act has made of a record. When its answer got lost, `isDone` tells from the record whether it was done;
 * when the server says no, since somebody else was quicker, the screen catches up with them.
 */
export async function takeOver<R>(
  { read, show, catchUp }: Shown<R>,
  answer: Promise<R>,
  isDone: (now: R) => boolean,
): Promise<R> {
  try {
    const record = await answer.catch((failure) =>
      afterLostAnswer(failure, async () => {
        const now = await read();
        return isDone(now) ? now : undefined;
      }),
    );
    show(record);
    return record;
  } catch (failure) {
    if (toAsyncDataError(failure).status === 409) catchUp();
    throw failure;
  }
}

import type { Visit } from '../../api/records';
import { idOf } from '../../api/refs';
import { serverMessage, type AsyncDataError } from '../../kit/asyncDataError';
import { showMessage } from '../../kit/feedback';

export const hasArrivals = ({ status, visitors }: Visit) =>
  status === 'CHECKED_IN' || (visitors ?? []).some(({ arrived }) => arrived);

/** Whoever announced a visit may delete it as long as nobody has come. */
export const mayDelete = (visit: Visit, userId: string | undefined) =>
  !!userId && idOf(visit.createdBy) === userId && !hasArrivals(visit);

/** For `useAction`: tells a failure as a dialog, with the server's reason under the title if it gave one. */
export const asDialog =
  (title: string, otherwise?: string) =>
  ({ cause }: AsyncDataError) => {
    void showMessage(title, serverMessage(cause) ?? otherwise);
    return null;
  };

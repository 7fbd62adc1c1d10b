import type { Expediente } from '../../../../api/expediente';
import { toAsyncDataError } from '../../../../kit/asyncDataError';

export interface Acts {
  onChange: (expediente: Expediente) => void;
  /** The server said no: the measure may have moved on meanwhile. */
  onRefused: () => void;
}

/** Shows the measure that an act has brought, and after a refusal the one that stands. */
export const act =
  ({ onChange, onRefused }: Acts) =>
  async <A extends { expediente: Expediente }>(answer: Promise<A>): Promise<A> => {
    try {
      const result = await answer;
      onChange(result.expediente);
      return result;
    } catch (failure) {
      if (toAsyncDataError(failure).status === 409) onRefused();
      throw failure;
    }
  };

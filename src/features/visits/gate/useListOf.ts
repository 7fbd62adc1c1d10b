import { useAsyncData } from '../../../kit/useAsyncData';

const NOTHING: never[] = [];

/** The records of one day, or of one unit: those of another never stand in their place while they load. */
export function useListOf<T>(owner: string, load: () => Promise<T[] | undefined>) {
  const answer = useAsyncData(async () => ({ owner, list: (await load()) ?? [] }), [owner], { enabled: !!owner });
  const list = answer.data?.owner === owner ? answer.data.list : undefined;
  return {
    ...answer,
    data: list ?? NOTHING,
    loaded: !!list,
    loading: answer.loading || (!list && !answer.error),
  };
}

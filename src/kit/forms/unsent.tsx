import { createContext, useContext, useEffect, useRef, useState, type ReactNode, type RefObject } from 'react';
import { NavigationRouteContext } from '@react-navigation/native';
import { ThoughtBetter } from './useAction';

/** Each form's last request without an answer, by the kind of what it sends. */
type Tries = Map<string, RefObject<any>>;

/** What was typed on a page that was left while it was being sent. */
interface Unsent {
  values: object;
  /** Their names tell the page's forms apart. */
  fields: string;
  tries: Tries;
  began: number;
}

const createStore = () => ({
  /** The pages on which something new is made, by their route's key. */
  making: new Map<string, Tries>(),
  /** By what the page was opened for. */
  unsent: new Map<string, Unsent>(),
});
const Store = createContext<ReturnType<typeof createStore> | null>(null);

/**
 * Whoever leaves a page while something new is being sent finds it there again if that has failed: on the same page,
 * opened for the same purpose. `useForm` and `useSendOnce` see to it. This component holds it, and forgets it at the
 * sign-out.
 */
export function UnsentForms({ children }: { children: ReactNode }) {
  const [store] = useState(createStore);
  return <Store.Provider value={store}>{children}</Store.Provider>;
}

function usePage() {
  const store = useContext(Store);
  const route = useContext(NavigationRouteContext);
  const [purpose] = useState(() => JSON.stringify([route?.name, route?.params]));
  return { store, purpose, page: route?.key ?? '' };
}

/** The last request of a form that got no answer. Values that come back bring theirs along. */
export function useOwnTry<T>(kind: string): RefObject<T | undefined> {
  const { store, purpose, page } = usePage();
  const own = useRef<T>(store?.unsent.get(purpose)?.tries.get(kind)?.current);
  useEffect(() => {
    store?.making.set(page, new Map(store.making.get(page)).set(kind, own));
  }, [store, page, kind]);
  return own;
}

let begun = 0;

/** Keeps a form's values if its page was left and sending them fails. They come back once. */
export function useUnsent<V extends object>(isNew: boolean, start: V) {
  const { store, purpose, page } = usePage();
  const fields = Object.keys(start).join();
  const [values] = useState(() => {
    const kept = isNew ? store?.unsent.get(purpose) : undefined;
    return kept?.fields === fields ? (kept.values as V) : undefined;
  });
  const isOpen = useRef(false);
  const isStored = useRef(!isNew);
  useEffect(() => {
    isOpen.current = true;
    if (values) store?.unsent.delete(purpose);
    return () => {
      isOpen.current = false;
    };
  }, [store, purpose, values]);

  return {
    values,
    /** The server has the record: what is sent from now on changes it. */
    end: () => {
      isStored.current = true;
    },
    watch: async <R,>(sent: V, sending: () => Promise<R> | R): Promise<R> => {
      const tries = store?.making.get(page);
      if (!tries || isStored.current) return sending();
      const began = ++begun;
      const replace = (by?: Unsent) => {
        const { unsent } = store!;
        if ((unsent.get(purpose)?.began ?? 0) > began) return; // sent later from the same page
        if (by) unsent.set(purpose, by);
        else unsent.delete(purpose);
      };
      try {
        const result = await sending();
        replace();
        return result;
      } catch (failure) {
        const isLost = !isOpen.current && !isStored.current && !(failure instanceof ThoughtBetter);
        if (isLost) replace({ values: sent, fields, tries, began });
        throw failure;
      }
    },
  };
}

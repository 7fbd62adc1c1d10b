import { createContext, useContext, useEffect, useState, type ReactNode } from 'react';
import { NavigationRouteContext } from '@react-navigation/native';
import { useIsThere } from '../useIsThere';
import { isSame } from './formParts';
import { ThoughtBetter } from './useAction';

/** What was typed on pages that were left while it was being sent, by what they were opened for. */
type Store = Map<string, object>;
const UnsentStore = createContext<Store>(new Map());

/**
 * Whoever leaves a page while a long text is being sent finds it there again if that has failed: on the same page, opened
 * for the same purpose. `useForm` sees to it if the form `comesBack`. This component holds it, and forgets it at the
 * sign-out.
 */
export function UnsentForms({ children }: { children: ReactNode }) {
  const [store] = useState<Store>(() => new Map());
  return <UnsentStore.Provider value={store}>{children}</UnsentStore.Provider>;
}

/** Keeps a form's values if its page was left and sending them fails. They come back once. */
export function useUnsent<V extends object>(comesBack: boolean) {
  const store = useContext(UnsentStore);
  const route = useContext(NavigationRouteContext);
  const [purpose] = useState(() => JSON.stringify([route?.name, route?.params]));
  const [values] = useState(() => (comesBack ? (store.get(purpose) as V | undefined) : undefined));
  const isThere = useIsThere();
  useEffect(() => {
    if (values) store.delete(purpose);
  }, [store, purpose, values]);

  return {
    values,
    watch: async <R,>(sent: V, sending: () => Promise<R> | R): Promise<R> => {
      try {
        const result = await sending();
        if (comesBack && isSame(store.get(purpose), sent)) store.delete(purpose);
        return result;
      } catch (failure) {
        if (comesBack && !isThere.current && !(failure instanceof ThoughtBetter)) store.set(purpose, sent);
        throw failure;
      }
    },
  };
}

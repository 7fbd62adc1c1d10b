import { useCounting } from '@/session/counters';
import { useAuth } from '@/session/session';

/** What a landing screen reloads besides its own data: the user with their buildings, and the tabs' badges. */
export function useRefreshSession() {
  const { refreshUser } = useAuth();
  const { refreshCounts } = useCounting();
  return () => Promise.all([refreshUser(), refreshCounts()]);
}

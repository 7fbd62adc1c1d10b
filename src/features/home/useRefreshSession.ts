import { useCounting } from '@/session/counters';
import { useAuth } from '@/session/session';

/** What a landing screen refreshes besides its own data: where the person belongs, and the badges of the tabs. */
export function useRefreshSession() {
  const { refreshUser } = useAuth();
  const { refreshCounts } = useCounting();
  return () => Promise.all([refreshUser(), refreshCounts()]);
}

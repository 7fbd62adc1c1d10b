import { useRef } from 'react';
import { statsAPI, type AttentionAlert } from '@/api/stats';
import { fallBackTo } from '@/config/log';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import { useServerEvent } from '@/kit/loading/useServerEvent';
import { useRefreshSession } from '../useRefreshSession';

interface Dashboard<F> {
  figures: F;
  alerts: AttentionAlert[];
  alertsFailed: boolean;
}

/**
 * A dashboard's figures and alerts, in one load. Between loads the alerts alone follow the server's event.
 * With `showsWithoutAlerts`, the load succeeds even if the request for the alerts fails.
 */
export function useDashboard<F>(getFigures: () => Promise<F>, { showsWithoutAlerts = false } = {}) {
  const asked = useRef(0);
  const newest = useRef({ number: 0, alerts: [] as AttentionAlert[] });
  /** Responses may arrive out of order: an older one never replaces a newer one. */
  const getAlerts = async () => {
    const number = ++asked.current;
    const { alerts } = await statsAPI.getAlerts();
    if (number > newest.current.number) newest.current = { number, alerts: alerts ?? [] };
    return true;
  };

  const load = useAsyncData<Dashboard<F>>(async () => {
    const [figures, came] = await Promise.all([
      getFigures(),
      showsWithoutAlerts ? getAlerts().catch(fallBackTo(false)) : getAlerts(),
    ]);
    return { figures, alerts: came ? newest.current.alerts : [], alertsFailed: !came };
  }, []);

  useServerEvent('alerts:changed', async () => {
    if (!(await getAlerts().catch(fallBackTo(false)))) return; // keep those that are shown
    load.setData((current) => current && { ...current, alerts: newest.current.alerts, alertsFailed: false });
  });

  const refreshSession = useRefreshSession();
  const refresh = () => Promise.all([load.refresh(), refreshSession()]);
  return { ...load, refresh };
}

import { useRef } from 'react';
import { statsAPI, type AttentionAlert } from '../../../api/stats';
import { useAsyncData } from '../../../kit/useAsyncData';
import { useServerEvent } from '../../../kit/useServerEvent';

interface Dashboard<F> {
  figures: F;
  alerts: AttentionAlert[];
  alertsFailed: boolean;
}

/**
 * A dashboard's figures and alerts, in one load. Between loads the alerts alone follow the server's event.
 * With `showsWithoutAlerts`, alerts that don't come fail no load.
 */
export function useDashboard<F>(getFigures: () => Promise<F>, { showsWithoutAlerts = false } = {}) {
  // Answers may come in another order than they were asked for: an older one must not replace a newer one.
  const asked = useRef(0);
  const shown = useRef(0);
  const getAlerts = async () => (await statsAPI.getAlerts()).alerts ?? [];

  const load = useAsyncData<Dashboard<F>>(async () => {
    const number = ++asked.current;
    const [figures, alerts] = await Promise.all([
      getFigures(),
      showsWithoutAlerts ? getAlerts().catch(() => null) : getAlerts(),
    ]);
    shown.current = number;
    return { figures, alerts: alerts ?? [], alertsFailed: !alerts };
  }, []);

  useServerEvent('alerts:changed', async () => {
    const number = ++asked.current;
    const alerts = await getAlerts().catch(() => null);
    if (!alerts || number < shown.current) return;
    shown.current = number;
    load.setData((current) => current && { ...current, alerts, alertsFailed: false });
  });
  return load;
}

import { useRef } from 'react';
import { visitsAPI, type Visit } from '@/api/visits';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import { useServerEvent } from '@/kit/loading/useServerEvent';
import { useAuth } from '@/session/session';

/** The visit that a page was opened with. For guards, who let people in by it, it is kept up to date. */
export function useVisit(opened: Visit) {
  const isGuard = useAuth().hasRole(['SECURITY']);
  const pass = opened.qrToken;
  const answered = useRef<Visit>(undefined);
  const load = useAsyncData(
    async () => {
      const { visit } = await visitsAPI.validateQR(pass ?? '');
      answered.current = visit;
      return visit;
    },
    [pass],
    { initial: opened, enabled: isGuard && !!pass },
  );
  // A notification may mean that the unit has accepted or rejected the visit.
  useServerEvent('notification', load.reloadQuietly);

  const visit: Visit = { ...load.data, visitors: load.data.visitors ?? [] }; // the lists show one without visitors too
  return {
    // A deleted visit is shown as cancelled: nobody may enter with it.
    visit: load.error?.kind === 'notFound' ? { ...visit, status: 'CANCELLED' as const } : visit,
    setVisit: load.setData,
    /** Loads the visit again. Undefined if that fails. */
    reread: async () => {
      answered.current = undefined;
      await load.reloadQuietly();
      return answered.current as Visit | undefined;
    },
  };
}

import { smartHomeAPI } from '@/api/smartHome';
import { fallBackTo } from '@/config/log';
import { useAsyncData } from '@/kit/loading/useAsyncData';

const count = async () => (await smartHomeAPI.freeRunSummary()).count;

/** How many air conditioners the person may run freely; 0 if the request fails. */
export const useFreeRuns = (enabled: boolean) =>
  useAsyncData(() => count().catch(fallBackTo(0)), [], { enabled, initial: 0 });

import type { Space } from '@/api/spaces';
import { formatDate } from '@/i18n/format';
import { toDateKey } from '@/kit/values/dateKey';

/** Whether an area has a suspension that isn't over; one that hasn't begun counts too. */
export const isSuspendedNow = ({ suspension }: Space) => !!suspension && suspension.endDate >= toDateKey();

export const fmtKey = (day?: string) => formatDate(day, { day: 'numeric', month: 'short', year: 'numeric' });

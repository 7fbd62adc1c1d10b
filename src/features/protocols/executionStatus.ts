import type { ExecutionStatus } from '@/api/enums';
import { COLORS } from '@/config/theme';
import type { IconName } from '@/kit/Icon';
import type { Tone } from '@/kit/values/status';

interface Meta {
  variant: Tone;
  color: string;
  icon: IconName;
}

const EXECUTION_STATUS_META: Record<ExecutionStatus, Meta> = {
  COMPLETED: { variant: 'success', color: COLORS.success, icon: 'circle-check' },
  IN_PROGRESS: { variant: 'warning', color: COLORS.warning, icon: 'clock' },
  ABORTED: { variant: 'danger', color: COLORS.danger, icon: 'circle-x' },
};

/** The icon and colours of a run's status. One that the app doesn't know looks like a run in progress. */
export const executionStatusMeta = (status: ExecutionStatus): Meta =>
  EXECUTION_STATUS_META[status] ?? EXECUTION_STATUS_META.IN_PROGRESS;

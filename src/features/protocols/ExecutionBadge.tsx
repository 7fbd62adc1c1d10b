import type { ExecutionStatus } from '@/api/enums';
import { useTranslation } from '@/i18n/text';
import { Badge } from '@/kit/Badge';
import { executionStatusMeta } from './executionStatus';

/** How a run stands; a status that the app doesn't know is written as it came. */
export function ExecutionBadge({ status }: { status: ExecutionStatus }) {
  const { t } = useTranslation('protocols');
  const text = t(`executionStatus.${status}`, { defaultValue: status });
  return <Badge size="small" variant={executionStatusMeta(status).variant} text={text} />;
}

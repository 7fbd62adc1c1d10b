import type { ExecutionStatus } from '@/api/enums';
import { useTranslation } from '@/i18n/text';
import { Badge } from '@/kit/Badge';
import { executionStatusMeta } from './executionStatus';

/** A run's status. One that the app doesn't know is shown as the server sent it. */
export function ExecutionBadge({ status }: { status: ExecutionStatus }) {
  const { t } = useTranslation('protocols');
  const text = t(`executionStatus.${status}`, { defaultValue: status });
  return <Badge size="small" variant={executionStatusMeta(status).variant} text={text} />;
}

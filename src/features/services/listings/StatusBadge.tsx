/*
 * Turns a listing status into a badge: the same value picks the translated text and, through the
 * shared table, the colour.
 */
import { useTranslation } from '@/i18n/text';
import { Badge, type BadgeProps } from '@/kit/Badge';
import { BROKER_STATUS_VARIANT, type ListingStatus } from './standing';

export function StatusBadge({ status, size }: { status: ListingStatus } & Pick<BadgeProps, 'size'>) {
  const { t } = useTranslation('broker');
  return <Badge size={size} text={t(`status.${status}`)} variant={BROKER_STATUS_VARIANT[status]} />;
}

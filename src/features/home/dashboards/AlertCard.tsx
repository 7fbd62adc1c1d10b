/*
 * Translates an alert into an `AlertRow`, taking its looks and wording from `ALERT_META`.
 */
import type { AttentionAlert } from '@/api/stats';
import { useTranslation } from '@/i18n/text';
import { AlertRow } from '../AlertRow';
import { ALERT_META } from './alerts';

/** An alert of a type that `ALERT_META` has. */
export function AlertCard({ alert: { type, count }, onPress }: { alert: AttentionAlert; onPress: () => void }) {
  const { t } = useTranslation('adminUsers');
  // Destructuring throws for a type without an entry, so such alerts must be dropped before they
  // get here.
  const { icon, tone, i18nKey } = ALERT_META[type];
  const label = t(`dashboard.attention.${i18nKey}`, { count });
  return <AlertRow icon={icon} tone={tone} label={label} count={count} countTone={tone} onPress={onPress} />;
}

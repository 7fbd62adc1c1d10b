import type { PaymentProof } from '@/api/comprobantes';
import { fullNameOf, recordOf } from '@/api/refs';
import { text } from '@/i18n/text';
import { formatUnit } from '@/kit/values/units';

/** Who pays for which unit, as far as the server told it. */
export const ownerName = ({ ownerId }: PaymentProof) => fullNameOf(ownerId) || text('adminOps:payments.noOwner');
export const unitLabel = ({ unitId }: PaymentProof, style: 'long' | 'short' = 'short') =>
  formatUnit(recordOf(unitId), style) || text('adminOps:payments.noUnit');

import type { PaymentProof } from '@/api/comprobantes';
import { fullNameOf, recordOf } from '@/api/refs';
import { text } from '@/i18n/text';
import { formatUnit } from '@/kit/values/units';

/** Texts for a proof's owner and unit, also where the server has sent neither. */
export const ownerName = ({ ownerId }: PaymentProof) => fullNameOf(ownerId) || text('adminOps:payments.noOwner');
export const unitLabel = ({ unitId }: PaymentProof, style: 'long' | 'short' = 'short') =>
  formatUnit(recordOf(unitId), style) || text('adminOps:payments.noUnit');

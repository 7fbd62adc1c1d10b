import type { PaymentProof } from '../../../../api/comprobantes';
import { fullNameOf, recordOf } from '../../../../api/refs';
import { formatDateTime } from '../../../../i18n/format';
import { text } from '../../../../i18n/text';
import { formatUnit } from '../../../../kit/units';

/** Who pays for which unit, as far as the server told it. */
export const ownerName = ({ ownerId }: PaymentProof) => fullNameOf(ownerId) || text('adminOps:payments.noOwner');
export const unitLabel = ({ unitId }: PaymentProof, style: 'long' | 'short' = 'short') =>
  formatUnit(recordOf(unitId), style) || text('adminOps:payments.noUnit');

export const sentAt = ({ submittedAt }: PaymentProof) =>
  formatDateTime(submittedAt, { day: 'numeric', month: 'short', hour: '2-digit', minute: '2-digit' });

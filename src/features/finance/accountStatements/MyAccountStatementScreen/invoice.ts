import type { StatementInvoice } from '@/api/accountStatement';
import { panamaDateKey } from '@/i18n/format';
import { textOr } from '@/kit/values/labels';

/** Something is owed, and the due date has passed. */
export const isOverdue = ({ dueDate, amount }: StatementInvoice, today = panamaDateKey()): boolean =>
  amount > 0 && !!dueDate && panamaDateKey(dueDate) !== '' && panamaDateKey(dueDate) < today;

/** "Factura"; as the accountant wrote it where we have no word for it. */
export const invoiceTypeLabel = (type: string) =>
  textOr(`owner:accountStatement.invoiceTypes.${type.trim().toLowerCase()}`, type);

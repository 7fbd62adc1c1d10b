import type { PropertyFields } from '@/api/properties';
import type { BankAccount, Property } from '@/api/records';

export const BILLING_MODES = ['NONE', 'PER_UNIT', 'PER_M2'] as const;
export const BILLING_CURRENCIES = ['USD', 'PAB'] as const;
/** Days of the month. */
export const REMINDER_DAYS = ['1', '15'];

const BANK_FIELDS = ['bankName', 'holder', 'accountNumber', 'accountType', 'idNumber', 'notes'] as const;
const accountFrom = (fields?: BankAccount) =>
  Object.fromEntries(BANK_FIELDS.map((name) => [name, fields?.[name] ?? ''])) as Required<BankAccount>;

/** How a building charges its monthly fee, when it is reminded of the receivables, and where owners pay. */
export interface BillingForm extends Required<BankAccount> {
  /** One of `BILLING_MODES`, or another one that the server holds. */
  mode: string;
  pricePerM2: string;
  currency: string;
  dueDay: string;
  note: string;
  /** Those of `REMINDER_DAYS` that are chosen, in ascending order. */
  reminderDays: string[];
}

export function formFromProperty(property?: Partial<Property> | null): BillingForm {
  const { maintenance, accountStatement, bankAccount } = property ?? {};
  return {
    ...accountFrom(bankAccount),
    mode: maintenance?.mode || 'NONE',
    pricePerM2: String(maintenance?.pricePerM2 || ''),
    currency: maintenance?.currency?.trim().toUpperCase() || 'USD',
    dueDay: String(maintenance?.dueDay || ''),
    note: maintenance?.note ?? '',
    reminderDays: accountStatement?.reminderDays?.map(String) ?? REMINDER_DAYS,
  };
}

/** Fields that are saved together: a price means nothing without its currency and scheme. */
export const TOGETHER: readonly (keyof BillingForm)[][] = [['mode', 'pricePerM2', 'currency']];

/** Reads a comma as the decimal point: no price per m² reaches thousands. NaN for what isn't a number. */
const readPrice = (text: string) => (text.trim() ? Number(text.replace(',', '.')) : NaN);

function isValidDueDay(text: string): boolean {
  const day = text.trim() ? Number(text) : NaN;
  return Number.isInteger(day) && day >= 1 && day <= 31;
}

/** Which of the fields that the chosen mode shows are wrong. */
export function validateBilling({ mode, pricePerM2, dueDay }: BillingForm) {
  const price = readPrice(pricePerM2);
  return {
    pricePerM2: mode === 'PER_M2' && !(price > 0 && price < Infinity),
    dueDay: mode !== 'NONE' && !!dueDay.trim() && !isValidDueDay(dueDay),
  };
}

export const billingPayload = (form: BillingForm): PropertyFields => ({
  maintenance: {
    mode: form.mode,
    pricePerM2: form.mode === 'PER_M2' ? readPrice(form.pricePerM2) : 0,
    currency: form.currency,
    dueDay: isValidDueDay(form.dueDay) ? Number(form.dueDay) : null,
    note: form.note.trim(),
  },
  accountStatement: { reminderDays: form.reminderDays.map(Number) },
  bankAccount: accountFrom(form),
});

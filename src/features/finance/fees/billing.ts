import type { PropertyFields } from '@/api/properties';
import type { BankAccount, Property } from '@/api/records';
import type { NameIn } from '@/i18n/text';

export const BILLING_MODES = ['NONE', 'PER_UNIT', 'PER_M2'] as const;
export const BILLING_CURRENCIES = ['USD', 'PAB'] as const;
/** Days of the month. */
export const REMINDER_DAYS = ['1', '15'];

/** In the order in which they are asked for. */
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
  /** From the first of the month to its end. */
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

/** What makes sense only together. */
export const TOGETHER: readonly (keyof BillingForm)[][] = [['mode', 'pricePerM2', 'currency']];

/** The comma is the decimal point here: nobody asks for thousands a square metre. NaN for what is no number. */
const readPrice = (text: string) => (text.trim() ? Number(text.replace(',', '.')) : NaN);

function isValidDueDay(text: string): boolean {
  const day = text.trim() ? Number(text) : NaN;
  return Number.isInteger(day) && day >= 1 && day <= 31;
}

type Wrong = Partial<Record<keyof BillingForm, NameIn<'adminOps', 'billing.errors'>>>;

/** What is wrong with the fields that the chosen mode shows. */
export function validateBilling({ mode, pricePerM2, dueDay }: BillingForm): Wrong {
  const price = readPrice(pricePerM2);
  return {
    ...(mode === 'PER_M2' && !(price > 0 && price < Infinity) && { pricePerM2: 'pricePerM2' }),
    ...(mode !== 'NONE' && !!dueDay.trim() && !isValidDueDay(dueDay) && { dueDay: 'dueDay' }),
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

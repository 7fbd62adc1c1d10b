/*
 * Checks when an invoice counts as overdue and how its type is worded.
 */
import { initI18n } from '@/i18n/i18n';
import { invoiceTypeLabel, isOverdue } from './invoice';

// Today is fixed as the second argument, so the cases don't age. They cover the day before, the
// day itself, nothing owed, a credit, and a due date that is no date or missing.
test.each([
  ['2026-03-09', 100, true],
  ['2026-03-10', 100, false],
  ['2026-03-10T00:00:00Z', 100, true], // still the 9th in Panama
  ['2026-01-01', 0, false],
  ['2026-01-01', -5, false],
  ['pronto', 100, false],
  [undefined, 100, false],
])('on 10 March, an invoice due %s of %d', (dueDate, amount, overdue) => {
  expect(isOverdue({ dueDate, amount }, '2026-03-10')).toBe(overdue);
});

test('what an accountant calls an invoice is said in our words, where we have them', () => {
  initI18n('es');
  expect(['Invoice', ' CREDIT MEMO ', 'Adjustment'].map(invoiceTypeLabel)).toEqual([
    'Factura',
    'Nota de crédito',
    'Adjustment',
  ]);
});

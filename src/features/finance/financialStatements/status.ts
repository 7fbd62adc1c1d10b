/*
 * Turns a financial statement into what screens show of it: a period label and a badge. Only
 * PUBLISHED counts as published; a statement with another status gets the draft text and the
 * warning variant.
 */
import type { FinancialStatement } from '@/api/financialStatement';
import { text } from '@/i18n/text';
import type { BadgeProps } from '@/kit/Badge';
import { periodLabel } from '@/kit/values/periods';

export const isPublished = ({ status }: FinancialStatement) => status === 'PUBLISHED';

export const periodOf = ({ closingMonth, year }: FinancialStatement) => periodLabel(closingMonth, year);

export const badgeOf = (statement: FinancialStatement): Pick<BadgeProps, 'text' | 'variant'> =>
  isPublished(statement)
    ? { text: text('adminOps:financialStatements.statusPublished'), variant: 'success' }
    : { text: text('adminOps:financialStatements.statusDraft'), variant: 'warning' };

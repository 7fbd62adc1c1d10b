/*
 * Shows one line of a month's statement as a card: the unit and its debt, the ageing bar, whom to
 * call, and the invoices behind a toggle. Whether the card is open is not kept here: a press hands
 * the line to `onToggle`, and the answer comes back as `open`. `Contact` and `InvoiceLine` draw
 * their rows from plain props and keep no state either.
 */
import { memo } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { StatementInvoice, UnitStatement } from '@/api/accountStatement';
import { COLORS, FONTS, SPACING, TEXTS, TYPOGRAPHY } from '@/config/theme';
import { formatCurrency, formatDate } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { Card } from '@/kit/Card';
import { Icon } from '@/kit/Icon';
import { IconLine } from '@/kit/IconLine';
import { IconTile } from '@/kit/IconTile';
import { letterRoom } from '@/kit/layout/letters';
import { callPhone } from '@/kit/values/share';
import { formatUnit } from '@/kit/values/units';
import { AgingBar } from './AgingBar';

interface Props {
  /**
   * Handed back as it is to `onToggle`, so that one function can serve all the cards of a list.
   */
  line: UnitStatement;
  /** Whether its invoices are shown. */
  open: boolean;
  /**
   * Has to stay the same function between renders. `memo` compares props by identity, so a new
   * function each time would draw every card again whenever the list renders.
   */
  onToggle: (line: UnitStatement) => void;
}

/** What a unit owes, how old that is, and whom to call. */
export const UnitCard = memo(function UnitCard({ line, open, onToggle }: Props) {
  const { t } = useTranslation('adminOps');
  // The default for `customerName` is there for the `trim()` further down, which would throw on
  // undefined. `customerIdRaw` takes the title's place when `formatUnit` gives nothing to show for
  // the unit.
  const { unitId, customerIdRaw, customerName = '', totalDue, aging } = line;
  const invoices = line.invoices ?? [];
  // Both names are trimmed before they are compared, and a contact who is just the customer again
  // is left out: " Shop A " beside customer "Shop A" leaves only the telephone. The comparison
  // minds capitals, so "SHOP A" would be shown as well. A contact of nothing but spaces counts as
  // none.
  const contact = line.contact?.trim();
  return (
    <Card gap={SPACING.md}>
      <View style={styles.head}>
        <IconTile icon="building-2" />
        <View style={[styles.texts, { flexBasis: letterRoom(130) }]}>
          <Text style={styles.title}>{formatUnit(unitId) || customerIdRaw}</Text>
          <Text style={styles.soft}>{customerName}</Text>
        </View>
        <Text style={styles.due}>{formatCurrency(totalDue)}</Text>
      </View>
      <AgingBar aging={aging} />
      <Contact name={contact === customerName.trim() ? undefined : contact} telephone={line.telephone?.trim()} />
      {invoices.length > 0 && (
        <Pressable
          role="button"
          aria-expanded={open}
          onPress={() => onToggle(line)}
          style={({ pressed }) => [styles.toggle, pressed && styles.pressed]}
        >
          <Text style={styles.link}>
            {open
              ? t('statements.detail.hideInvoices')
              : t('statements.detail.showInvoices', { count: invoices.length })}
          </Text>
          <Icon name={open ? 'chevron-up' : 'chevron-down'} size={18} color={COLORS.textAccent} />
        </Pressable>
      )}
      {open && (
        <View>
          {invoices.map((invoice, at) => (
            <InvoiceLine key={at} invoice={invoice} />
          ))}
        </View>
      )}
    </Card>
  );
});

function Contact({ name, telephone }: { name?: string; telephone?: string }) {
  // Must stay above the early return: React needs the same hooks in the same order at each render.
  const { t } = useTranslation('adminOps');
  // Without this an empty row would still be a child of the card and take part in its spacing.
  if (!name && !telephone) return null;
  return (
    <View style={styles.contact}>
      {!!name && (
        <View style={[styles.texts, { flexBasis: letterRoom(130) }]}>
          <IconLine icon="user">{name}</IconLine>
        </View>
      )}
      {!!telephone && (
        <Pressable
          role="link"
          aria-label={t('statements.detail.callA11y', { phone: telephone })}
          onPress={() => void callPhone(telephone)}
          style={({ pressed }) => [styles.call, pressed && styles.pressed]}
        >
          <Icon name="phone" size={16} color={COLORS.accent} />
          <Text style={styles.link}>{telephone}</Text>
        </Pressable>
      )}
    </View>
  );
}

/**
 * `UnitCard` keys these rows by their position, so two invoices with the same number, or with
 * none, don't clash. That works as long as a row keeps no state of its own.
 */
function InvoiceLine({ invoice }: { invoice: StatementInvoice }) {
  const { t } = useTranslation('adminOps');
  // A missing number shows as a dash, so the row keeps its shape. A missing due date drops its
  // line, and `formatDate` isn't called for it.
  const { invoiceNumber, dueDate, amount } = invoice;
  return (
    <View style={styles.invoice}>
      <View style={[styles.texts, { flexBasis: letterRoom(130) }]}>
        <Text style={styles.number}>{invoiceNumber || '—'}</Text>
        {!!dueDate && <Text style={styles.soft}>{t('statements.detail.dueDate', { date: formatDate(dueDate) })}</Text>}
      </View>
      <Text style={[styles.number, styles.end]}>{formatCurrency(amount)}</Text>
    </View>
  );
}

/**
 * The minimum height of 44 on `call` and `toggle` gives a finger enough room, and the negative
 * margins take `SPACING.sm` back above and below, so the rows don't push the card apart. Change
 * the two together. `marginLeft: 'auto'` keeps an amount at the right edge, even when it has
 * wrapped to a row of its own.
 */
const styles = StyleSheet.create({
  head: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: SPACING.md },
  // Without `flexShrink`, for the reason that `CardHead` gives.
  texts: { flexGrow: 1, maxWidth: '100%' },
  title: TEXTS.strong,
  soft: TEXTS.small,
  due: { ...TYPOGRAPHY.bodyLg, fontFamily: FONTS.bold, color: COLORS.danger, marginLeft: 'auto' },
  contact: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: SPACING.md },
  call: { flexDirection: 'row', alignItems: 'center', gap: SPACING.sm, minHeight: 44, marginVertical: -SPACING.sm },
  link: { ...TYPOGRAPHY.label, color: COLORS.textAccent },
  pressed: { opacity: 0.6 },
  toggle: { flexDirection: 'row', alignItems: 'center', gap: SPACING.xs, minHeight: 44, marginVertical: -SPACING.sm },
  invoice: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    columnGap: SPACING.md,
    paddingVertical: SPACING.sm,
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: COLORS.border,
  },
  number: { ...TYPOGRAPHY.bodySm, fontFamily: FONTS.medium, color: COLORS.text },
  end: { marginLeft: 'auto' },
});

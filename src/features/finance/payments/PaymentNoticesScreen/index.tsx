/*
 * Puts together the owner's payment page: the current invoice, the form for a new proof and the
 * proofs sent so far. loadAll fetches all of it, and the screen keeps it as one value in load. A
 * sent proof or a server event reloads that value quietly, while a removal takes the proof out of
 * it without a new request. The invoice may be missing; the form is then shown without a period.
 */
import { StyleSheet, Text, View } from 'react-native';
import { accountStatementAPI } from '@/api/accountStatement';
import { comprobantesAPI, type PaymentProof } from '@/api/comprobantes';
import { fallBackTo } from '@/config/log';
import { SPACING, TEXTS } from '@/config/theme';
import { capital, formatPeriod } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { useAction } from '@/kit/forms/useAction';
import { AsyncScreen } from '@/kit/loading/AsyncScreen';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import { useServerEvent } from '@/kit/loading/useServerEvent';
import { OwnUnit } from '@/kit/OwnUnit';
import { SectionHead } from '@/kit/SectionHead';
import { InvoiceCard } from './InvoiceCard';
import { ProofRow } from './ProofRow';
import { SendProof } from './SendProof';

/**
 * The requests run side by side. If the invoice or the proofs fail, the whole load fails; only the
 * debt falls back to 0, which hides the notice about it.
 */
async function loadAll() {
  // The names follow the order of the requests. A missing total counts as no debt:
  // Number(undefined) is NaN, and NaN || 0 gives 0, whereas "35.50" gives 35.5.
  const [invoice, { proofs = [] }, debt] = await Promise.all([
    comprobantesAPI.getCurrentInvoice(),
    comprobantesAPI.getMine(),
    // Fails before the first statement, when there is no debt. That must not hide the rest of the page.
    accountStatementAPI.getMyStatus().then(({ totalDue }) => Number(totalDue) || 0, fallBackTo(0)),
  ]);
  return { invoice, proofs, debt };
}

/** This month's fee and where to pay it, and the owner's proofs of payment. */
export default function PaymentNoticesScreen() {
  const { t } = useTranslation('owner');
  const load = useAsyncData(loadAll, []);
  useServerEvent('notification', load.reloadQuietly); // the administration has looked at a proof, say

  const remove = useAction(({ _id }: PaymentProof) => comprobantesAPI.remove(_id), {
    // Keyed by id, so that only the row being removed has its bin disabled.
    busyKey: ({ _id }) => _id,
    ask: () => ({
      title: t('paymentNotices.deleteTitle'),
      message: t('paymentNotices.deleteMessage'),
      confirmText: t('paymentNotices.deleteConfirm'),
      destructive: true,
    }),
    repeatable: true,
    about: ({ period }) => capital(formatPeriod(period)),
    success: t('paymentNotices.deleted'),
    failure: t('paymentNotices.deleteError'),
    // Filters the data as they are when the answer arrives, not as they were at the press, so a
    // reload in between is kept. Without data there is nothing to change.
    done: (_, { _id }) =>
      load.setData((was) => was && { ...was, proofs: was.proofs.filter((proof) => proof._id !== _id) }),
  });

  return (
    <AsyncScreen load={load}>
      {({ invoice, proofs, debt }) => (
        <>
          <OwnUnit />
          {invoice && <InvoiceCard invoice={invoice} debt={debt} />}
          <View style={styles.section}>
            <SectionHead title={t('paymentNotices.uploadSection')} />
            <SendProof period={invoice?.period} onSent={load.reloadQuietly} />
          </View>
          <View style={styles.section}>
            <SectionHead title={t('paymentNotices.myProofsSection')} />
            {!proofs.length && <Text style={styles.empty}>{t('paymentNotices.empty')}</Text>}
            {proofs.map((proof) => (
              <ProofRow
                key={proof._id}
                proof={proof}
                removing={remove.isBusy(proof._id)}
                onRemove={() => remove.run(proof)}
              />
            ))}
          </View>
        </>
      )}
    </AsyncScreen>
  );
}

const styles = StyleSheet.create({
  section: { gap: SPACING.md },
  empty: TEXTS.quiet,
});

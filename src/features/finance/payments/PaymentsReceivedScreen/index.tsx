/*
 * Lists the proofs sent between two days, with a status filter and a sheet for the opened one. The
 * days go to the server, and changing either loads anew; the filter works on the loaded list
 * alone. The sheet gets the list's entry with the opened id, not the object that was tapped, so
 * that reloads and changes of status reach it.
 */
import { useMemo, useState } from 'react';
import { comprobantesAPI, type PaymentProof, type PaymentProofStatus } from '@/api/comprobantes';
import { useTranslation } from '@/i18n/text';
import { DateField } from '@/kit/fields/DateField';
import { FieldRow } from '@/kit/fields/Fields';
import { AsyncList } from '@/kit/lists/AsyncList';
import { FilterChips } from '@/kit/lists/FilterChips';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import { useServerEvent } from '@/kit/loading/useServerEvent';
import { toDateKey } from '@/kit/values/dateKey';
import { ProofSheet } from './ProofSheet';
import { ReceivedRow } from './ReceivedRow';

/**
 * The order here is the order of the chips, and each value needs its text under payments.filters.
 */
const FILTERS = ['ALL', 'ENVIADO', 'REFLEJADO', 'REVISAR'] as const;
type Filter = (typeof FILTERS)[number];

/**
 * Used for both the list and the counts on the chips, so that the two agree.
 */
const having = (filter: Filter, proofs: PaymentProof[]) =>
  filter === 'ALL' ? proofs : proofs.filter(({ status }) => status === filter);

/**
 * Replaces the two digits of the day: 2026-08-17 becomes 2026-08-01.
 */
const firstOfMonth = () => toDateKey().replace(/\d\d$/, '01');

/** The proofs of payment that owners have sent, for the administration to confirm. */
export default function PaymentsReceivedScreen() {
  const { t } = useTranslation('adminOps');
  // Passed uncalled, so React works it out only for the first render; the start does not jump when
  // a new month begins.
  const [from, setFrom] = useState(firstOfMonth);
  const today = toDateKey();
  /** Undefined stands for today, also once the page has been open past midnight. */
  const [lastDay, setLastDay] = useState<string>();
  const to = lastDay ?? today;
  const [filter, setFilter] = useState<Filter>('ALL');
  const [opened, setOpened] = useState<PaymentProof | null>(null);
  const load = useAsyncData(async () => (await comprobantesAPI.adminList({ from, to })).proofs, [from, to], {
    initial: [],
  });
  useServerEvent('alerts:changed', load.reloadQuietly); // an owner has sent one, or a colleague has looked at one

  const shown = useMemo(() => having(filter, load.data), [filter, load.data]);
  const open = load.data.find(({ _id }) => _id === opened?._id); // with its latest status
  // Setting state while rendering is fine here, as it happens once: in the next render opened is
  // null and the condition is false.
  if (opened && !open) setOpened(null); // an older one leaves the list once a colleague has confirmed it
  const onChanged = (id: string, status: PaymentProofStatus) => {
    // Proofs with other ids keep their objects, so their memoised rows are not drawn again.
    load.setData((all) => all.map((each) => (each._id === id ? { ...each, status } : each)));
    setOpened((now) => (now?._id === id ? null : now)); // another one may be open by now
  };

  // The chips wait for the first load, as their counts would all be 0 before it. The key gives
  // another proof a fresh sheet, with no busy state left over from the one before.
  return (
    <>
      <AsyncList
        load={load}
        items={shown}
        header={
          <>
            <FieldRow>
              <DateField label={t('payments.from')} value={from} onChange={setFrom} maxDate={to} />
              <DateField
                label={t('payments.to')}
                value={to}
                onChange={(day) => setLastDay(day === today ? undefined : day)}
                minDate={from}
              />
            </FieldRow>
            {load.loaded && (
              <FilterChips
                accessibilityLabel={t('payments.filterLabel')}
                value={filter}
                onChange={setFilter}
                options={FILTERS.map((value) => ({
                  value,
                  label: t('payments.filterCount', {
                    label: t(`payments.filters.${value}`),
                    count: having(value, load.data).length,
                  }),
                }))}
              />
            )}
          </>
        }
        empty={{ icon: 'receipt', title: t('payments.empty') }}
        renderItem={(proof) => <ReceivedRow proof={proof} onOpen={setOpened} />}
      />
      {open && <ProofSheet key={open._id} proof={open} onChanged={onChanged} onClose={() => setOpened(null)} />}
    </>
  );
}

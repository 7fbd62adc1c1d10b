/*
 * Lays out a linked mailbox: the address with a sync button, then tiles, agenda and cases once the
 * inbox has loaded, and at the bottom the buttons for credentials and disconnecting. The data and
 * the actions come from the mailbox prop; the filter and the order are state of the inner list.
 * Cases pass through a filter, then the order, and are cut to the number of rows last, so that
 * scrolling reveals more of a list that is already sorted.
 */
import { useMemo, useState } from 'react';
import { StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { COLORS, FONTS, SPACING, TYPOGRAPHY } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { SegmentedControl } from '@/kit/fields/SegmentedControl';
import { FilterChips } from '@/kit/lists/FilterChips';
import type { useRowsByScrolling } from '@/kit/lists/useRowsByScrolling';
import { AsyncPart } from '@/kit/loading/AsyncPart';
import { EmptyState, LoadingState } from '@/kit/loading/states';
import { CASE_FILTERS, casesToShow, countCases, type CaseFilter, type CaseOrder } from './cases';
import { AgendaCard } from './AgendaCard';
import { CaseCard } from './CaseCard';
import { Tiles } from './Tiles';
import type { Mailbox } from './useMailbox';

/** From this window width on, the agenda is shown beside the cases. */
const WIDE = 900;

interface Props {
  /**
   * Loaded data and actions together. The parent owns it, so the bar, the agenda and the list work
   * on the same state.
   */
  mailbox: Mailbox;
  /** How many cases are rendered. */
  rows: ReturnType<typeof useRowsByScrolling>;
  onChangeCredentials: () => void;
}

/** The linked mailbox as a list of cases. */
export function Inbox({ mailbox, rows, onChangeCredentials }: Props) {
  const { t } = useTranslation('adminOps');
  const { status, inbox, agenda, sync, buildAgenda, disconnect } = mailbox;
  // Read from the window on each render, so turning or resizing it switches the layout. A width of
  // exactly 900 already counts as wide.
  const isWide = useWindowDimensions().width >= WIDE;
  const casilla = status.data?.emailAddress;
  // Counted over the whole inbox, not over the filtered list, and shared by the tiles and the
  // filter chips, so that their numbers agree. This line runs outside the loading part, hence the
  // empty list when there are no cases in the data.
  const counts = countCases(inbox.data.cases ?? []);
  return (
    <>
      <View style={styles.bar}>
        <Text numberOfLines={1} style={styles.address}>
          {casilla}
        </Text>
        <Button
          title={t('mail.sync')}
          icon="refresh-cw"
          variant="outline"
          size="small"
          loading={sync.busy}
          onPress={sync.run}
        />
      </View>
      <AsyncPart load={inbox} skeleton="cards" style={styles.page}>
        {() => (
          <>
            <Tiles counts={counts} />
            <View style={isWide ? styles.columns : styles.page}>
              <View style={isWide && styles.side}>
                <AgendaCard agenda={agenda.data} building={buildAgenda.busy} onBuild={buildAgenda.run} />
              </View>
              <View style={[styles.page, isWide && styles.main]}>
                <Cases mailbox={mailbox} rows={rows} counts={counts} />
              </View>
            </View>
          </>
        )}
      </AsyncPart>
      <View style={styles.footer}>
        <Button title={t('mail.changeCredentials')} variant="text" onPress={onChangeCredentials} />
        <Button
          title={t('mail.disconnect.button')}
          variant="danger"
          loading={disconnect.busy}
          onPress={disconnect.run}
        />
      </View>
    </>
  );
}

type CasesProps = Omit<Props, 'onChangeCredentials'> & { counts: ReturnType<typeof countCases> };

function Cases({ mailbox, rows, counts }: CasesProps) {
  const { t } = useTranslation('adminOps');
  const { status, inbox, sync } = mailbox;
  const { cases = [], actors = [] } = inbox.data;
  const [filter, setFilter] = useState<CaseFilter>('todos');
  const [order, setOrder] = useState<CaseOrder>('prioridad');
  // Filters and sorts all cases before the cut by rows.most below. Cutting first would sort just
  // the rows in view and could leave out newer cases.
  const shown = useMemo(() => casesToShow(cases, filter, order), [cases, filter, order]);
  // Wraps a state setter into a change handler that also resets the rows. Without the reset, a
  // long list scrolled far down would make the next filter render just as many cards at once. The
  // comma in the type parameter keeps the parser from taking it for a JSX tag.
  const startOver =
    <V,>(choose: (value: V) => void) =>
    (value: V) => {
      rows.startOver();
      choose(value);
    };

  // Called when no case passes the filter. It looks at the unfiltered cases first: if there are
  // some, the filter is what hides them, and the message says so, even during a sync.
  const inPlaceOfCases = () => {
    if (cases.length) {
      return <EmptyState icon={filter === 'archivados' ? 'archive' : 'star'} title={t('mail.empty.filter')} />;
    }
    // From here on the inbox itself is empty. A running sync may still bring cases, so a
    // placeholder stands in for the invitation to start one.
    if (sync.busy) return <LoadingState variant="cards" />;
    return (
      <EmptyState
        icon="mail"
        title={t('mail.empty.title')}
        message={t('mail.empty.message')}
        actionLabel={t('mail.sync')}
        onAction={sync.run}
      />
    );
  };
  return (
    <>
      <SegmentedControl
        accessibilityLabel={t('mail.sort.label')}
        options={[
          { value: 'prioridad', label: t('mail.sort.priority') },
          { value: 'fecha', label: t('mail.sort.date') },
        ]}
        value={order}
        onChange={startOver(setOrder)}
      />
      <FilterChips
        accessibilityLabel={t('mail.filters.label')}
        options={CASE_FILTERS.map((value) => ({ value, label: `${t(`mail.filters.${value}`)} (${counts[value]})` }))}
        value={filter}
        onChange={startOver(setFilter)}
      />
      {shown.slice(0, rows.most).map((each) => (
        <CaseCard
          key={each.caseKey}
          c={each}
          actors={actors}
          casilla={status.data?.emailAddress}
          onChanged={inbox.follow}
        />
      ))}
      {!shown.length && inPlaceOfCases()}
    </>
  );
}

/**
 * In the wide layout, row-reverse puts the agenda on the right although it comes first in the
 * tree. In the narrow one that same order puts it above the cases. The minWidth of 0 on the main
 * column lets long content shrink instead of pushing the column wider.
 */
const styles = StyleSheet.create({
  bar: { flexDirection: 'row', alignItems: 'center', gap: SPACING.md },
  address: { ...TYPOGRAPHY.body, fontFamily: FONTS.medium, color: COLORS.text, flex: 1 },
  page: { gap: SPACING.lg },
  columns: { flexDirection: 'row-reverse', alignItems: 'flex-start', gap: 18 },
  side: { width: 340 },
  main: { flex: 1, minWidth: 0 },
  footer: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', gap: SPACING.sm },
});

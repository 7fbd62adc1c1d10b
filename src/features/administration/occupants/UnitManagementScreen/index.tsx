/*
 * Lists the building's units with a search field and chips that can narrow them to debtors, and
 * opens a sheet for the unit that is tapped. One load brings units and debts together, and the
 * rows are derived from it in steps: sort, narrow, search. The sheet is given the quiet reload as
 * its `onChange`, so rows, counts and the sheet's debt all draw on the same loaded data.
 */
import { useCallback, useDeferredValue, useMemo, useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import type { Unit } from '@/api/records';
import { TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { SearchField } from '@/kit/fields/SearchField';
import { AsyncList } from '@/kit/lists/AsyncList';
import { FilterChips } from '@/kit/lists/FilterChips';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import { SectionTitle } from '@/kit/SectionHead';
import { filterSortedUnits, sortUnits } from '@/kit/values/units';
import { fetchUnitsData, type UnitsData } from './unitsData';
import { UnitRow } from './UnitRow';
import { UnitSheet } from './UnitSheet';

/**
 * Kept outside the component, so it is the same object on each render and gives the memos below no
 * reason to run again.
 */
const NOTHING: UnitsData = { units: [], debts: new Map() };

/** The building unit by unit: who lives there, and who may owe. */
export default function UnitManagementScreen() {
  const { t } = useTranslation('adminUsers');
  const load = useAsyncData(fetchUnitsData, [], { initial: NOTHING });
  const { units, debts } = load.data;
  const [query, setQuery] = useState('');
  const [filter, setFilter] = useState<'ALL' | 'DEBTORS'>('ALL');
  const [open, setOpen] = useState<Unit>();

  // Depends on the loaded units alone, so typing or changing the chip doesn't sort again.
  const sorted = useMemo(() => sortUnits(units), [units]);
  // Being in the map decides, not the amount: a unit with `totalDue: 0` stays in. Computed under
  // 'ALL' too, because the chip shows the count.
  const debtors = useMemo(() => sorted.filter(({ _id }) => debts.has(_id)), [sorted, debts]);
  const base = filter === 'ALL' ? sorted : debtors;
  const asked = useDeferredValue(query); // typing doesn't wait for the rows
  const shown = useMemo(() => filterSortedUnits(base, asked), [base, asked]);
  const openUnit = useCallback((unit: Unit) => setOpen(unit), []);

  return (
    <>
      <AsyncList
        load={load}
        items={shown}
        query={asked}
        header={
          load.loaded && (
            <>
              <Text style={styles.subtitle}>{t('unitMgmt.subtitle')}</Text>
              <SearchField value={query} onChange={setQuery} placeholder={t('unitMgmt.searchPlaceholder')} />
              <FilterChips
                accessibilityLabel={t('unitMgmt.filterA11y')}
                options={[
                  { value: 'ALL' as const, label: t('unitMgmt.filterAll', { count: units.length }) },
                  { value: 'DEBTORS' as const, label: t('unitMgmt.onlyDebtorsCount', { count: debtors.length }) },
                ]}
                value={filter}
                onChange={setFilter}
              />
              <SectionTitle title={t('unitMgmt.results', { count: shown.length })} />
            </>
          )
        }
        empty={{
          icon: 'building-2',
          title: t('unitMgmt.noResults'),
          message: units.length ? t('unitMgmt.noResultsHint') : undefined,
        }}
        renderItem={(unit) => {
          const debt = debts.get(unit._id);
          // Undefined means no debtor, 0 a debtor without a known or open amount: no entry gives
          // undefined, `{}` gives 0, `{ totalDue: 20 }` gives 20.
          return <UnitRow unit={unit} debt={debt && (debt.totalDue ?? 0)} onOpen={openUnit} />;
        }}
      />
      {open && (
        <UnitSheet
          key={open._id}
          unit={open}
          debt={debts.get(open._id)}
          onChange={load.reloadQuietly}
          onClose={() => setOpen(undefined)}
        />
      )}
    </>
  );
}

const styles = StyleSheet.create({ subtitle: TEXTS.quiet });

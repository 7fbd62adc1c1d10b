/*
 * Lets the area and monthly fee of many units be edited in one list and saved with one button.
 * What is typed gathers in a map by unit id, apart from the loaded units, and the rows are drawn
 * from both. Searching narrows the rows but not what is saved. A save sends one request per
 * changed unit, and those that fail stay in the map to be sent again.
 */
import { useCallback, useDeferredValue, useMemo, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import type { Unit } from '@/api/records';
import { unitsAPI } from '@/api/units';
import { fallBackTo } from '@/config/log';
import { COLORS, SPACING, TEXTS, TYPOGRAPHY } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { toast } from '@/kit/feedback';
import { SearchField } from '@/kit/fields/SearchField';
import { onceMore } from '@/kit/forms/lostAnswer';
import { useAction } from '@/kit/forms/useAction';
import { useUnsavedChanges } from '@/kit/forms/useUnsavedChanges';
import { AsyncList } from '@/kit/lists/AsyncList';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import { filterSortedUnits, sortUnits } from '@/kit/values/units';
import { FeeColumns } from './FeeColumns';
import { FeeRow } from './FeeRow';
import { isDirty, numbersOf, type Edits, type Typed } from './fees';

/** Each unit's area and monthly fee, of which the building's scheme uses one. */
export default function MaintenanceFeesScreen() {
  const { t } = useTranslation('adminOps');
  const load = useAsyncData(async () => sortUnits((await unitsAPI.getAll()).units ?? []), [], { initial: [] });
  // Kept here and not in the rows, so an edit outlives its row when a search hides it.
  const [edits, setEdits] = useState<Edits>({});
  const [query, setQuery] = useState('');
  const asked = useDeferredValue(query); // filtering a long list must not slow down the typing
  const units = load.data;
  const shown = useMemo(() => filterSortedUnits(units, asked), [units, asked]);
  // Taken from all units, not from the shown ones: an edit hidden by the search still counts and
  // is saved.
  const changed = useMemo(() => units.filter((unit) => isDirty(unit, edits[unit._id])), [units, edits]);
  // Merges field by field, so typing a fee after an area keeps both. Working from the previous
  // state lets the function do without dependencies and stay the same, which the memoized rows
  // rely on.
  const edit = useCallback(
    (id: string, typed: Partial<Typed>) => setEdits((was) => ({ ...was, [id]: { ...was[id], ...typed } })),
    [],
  );

  const save = useAction(
    async (all: Unit[]) => {
      // The server takes a unit's two numbers together. A colleague may have changed the one that isn't edited here.
      const { units: latest = [] } = await unitsAPI.getAll().catch(fallBackTo({ units }));
      // If the fresh list can't be had, the loaded units take its place; a unit missing from the
      // fresh list falls back to its loaded version below.
      const stored = new Map(latest.map((unit) => [unit._id, unit]));
      const sent = all.map((unit) => ({
        _id: unit._id,
        ...numbersOf(stored.get(unit._id) ?? unit, edits[unit._id]),
      }));
      // Each request ends in true or false, so one failure doesn't reject the whole batch. The
      // results keep the order of sent, which is why the filter below can match them by position.
      const areSaved = await Promise.all(
        sent.map(({ _id, ...numbers }) => {
          // A function and not a promise, so that the same request can be made a second time.
          const send = () => unitsAPI.update(_id, numbers);
          return send()
            .catch(onceMore(send))
            .then(() => true, fallBackTo(false));
        }),
      );
      return new Map(sent.filter((_, at) => areSaved[at]).map((unit) => [unit._id, unit]));
    },
    {
      // Saved numbers are laid over the loaded units, and just those units' edits are dropped.
      // With five changed and four saved, one row stays marked and the error counts 1.
      done: (saved, all) => {
        load.setData((was) => was.map((unit) => ({ ...unit, ...saved.get(unit._id) })));
        setEdits((was) => Object.fromEntries(Object.entries(was).filter(([id]) => !saved.has(id))));
        if (saved.size < all.length) toast.error(t('fees.saveErrorSome', { count: all.length - saved.size }));
      },
      // Null after a partial save, so that no success message contradicts the error.
      success: (saved, all) => (saved.size === all.length ? t('fees.saved', { count: saved.size }) : null),
    },
  );
  const isChanged = changed.length > 0;
  // The two flags are never true together: the first stands for edits that wait, the last for
  // edits being saved.
  useUnsavedChanges(isChanged && !save.busy, { message: t('fees.unsavedMessage') }, isChanged && save.busy);

  // The list gets the deferred query, the one its items were filtered by, so the empty text names
  // the search that found nothing. Rows are disabled during a save because a saved unit's whole
  // entry is dropped afterwards, along with anything typed meanwhile.
  return (
    <AsyncList
      load={load}
      items={shown}
      query={asked}
      hasFields
      width="form"
      gap={SPACING.sm}
      header={
        <>
          <Text style={styles.help}>{t('fees.header')}</Text>
          {units.length > 0 && (
            <>
              <SearchField
                value={query}
                onChange={setQuery}
                placeholder={t('fees.searchPlaceholder')}
                accessibilityLabel={t('fees.searchLabel')}
              />
              <View aria-hidden>
                <FeeColumns
                  unit={<Text style={styles.column}>{t('fees.colUnit')}</Text>}
                  area={<Text style={[styles.column, styles.right]}>{t('fees.colArea')}</Text>}
                  fee={<Text style={[styles.column, styles.right]}>{t('fees.colFee')}</Text>}
                />
              </View>
            </>
          )}
        </>
      }
      empty={
        units.length
          ? { icon: 'search', title: t('fees.emptySearch', { query: asked.trim() }) }
          : { icon: 'building-2', title: t('fees.emptyTitle'), message: t('fees.emptyText') }
      }
      renderItem={(unit) => <FeeRow unit={unit} edit={edits[unit._id]} disabled={save.busy} onEdit={edit} />}
      footer={
        units.length > 0 && (
          <Button
            title={changed.length ? t('fees.saveAll', { count: changed.length }) : t('fees.noChanges')}
            size="large"
            fullWidth
            loading={save.busy}
            disabled={!changed.length}
            onPress={() => save.run(changed)}
          />
        )
      }
    />
  );
}

const styles = StyleSheet.create({
  help: TEXTS.small,
  column: { ...TYPOGRAPHY.label, color: COLORS.textSecondary },
  right: { textAlign: 'right' },
});

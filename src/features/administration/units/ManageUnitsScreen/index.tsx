/*
 * Shows the building's units grouped by tower, below a form that generates more of them. The
 * loaded list is grouped, then turned into titled sections for the list. Generating and deleting
 * both end in the same quiet reload, which is the one way the shown data changes. Grouping and
 * callbacks are kept stable so that long lists don't render needlessly.
 */
import { useCallback, useMemo } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import type { Unit } from '@/api/records';
import { unitsAPI } from '@/api/units';
import { SPACING, TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { useAction } from '@/kit/forms/useAction';
import { Heading } from '@/kit/Heading';
import { AsyncList } from '@/kit/lists/AsyncList';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import { useLatest } from '@/kit/useLatest';
import { Generator } from './Generator';
import { nameOf, towersOf, type Entry } from './registry';
import { UnitEntry } from './UnitEntry';

/** The building's registry: its units are made in advance, and people then sign up for those that exist. */
export default function ManageUnitsScreen() {
  const { t } = useTranslation('adminUsers');
  const units = useAsyncData(async () => (await unitsAPI.getAll()).units, [], { initial: [] });
  // Sorting and grouping run again only when the loaded list changes, not when a deletion turns
  // busy.
  const towers = useMemo(() => towersOf(units.data), [units.data]);
  // Kept apart from the grouping because titles also depend on the translation function. Units
  // without a tower form a section with a blank title.
  const sections = useMemo(
    () =>
      towers.map(({ tower, data }) => ({
        key: tower,
        title: tower ? t('units.towerTitle', { tower, count: data.length }) : '',
        capitals: true,
        data,
      })),
    [towers, t],
  );

  const remove = useAction(({ _id }: Unit) => unitsAPI.delete(_id), {
    // Marks a deletion by unit id, so just the row concerned has its remove button disabled.
    busyKey: ({ _id }) => _id,
    ask: (unit) => ({
      title: t('units.deleteTitle'),
      message: t('units.deleteMessage', { label: nameOf(unit) }),
      confirmText: t('common.delete'),
      destructive: true,
    }),
    about: nameOf,
    repeatable: true,
    success: t('units.deleted'),
    failure: t('units.deleteError'),
    done: units.reloadQuietly,
  });
  // The ref gives the callback below access to the current action without depending on it.
  const latest = useLatest(remove);
  // Keeps its identity across renders, which the memoized rows rely on. Depending on the action
  // directly could give the rows a new function whenever that object changes.
  const onRemove = useCallback((unit: Unit) => void latest.current.run(unit), [latest]);

  return (
    <AsyncList<Entry>
      load={units}
      sections={sections}
      keyOf={({ unit }) => unit._id}
      gap={0}
      skeleton="detail"
      empty={{ icon: 'building-2', title: t('units.emptyRegistry') }}
      header={
        units.loaded && (
          <>
            <Text style={styles.subtitle}>{t('units.subtitle')}</Text>
            <Generator onDone={units.reloadQuietly} />
            <View style={styles.registry}>
              <Heading icon="building-2">{t('units.registry', { count: units.data.length })}</Heading>
            </View>
          </>
        )
      }
      renderItem={(entry) => <UnitEntry {...entry} busy={remove.isBusy(entry.unit._id)} onRemove={onRemove} />}
    />
  );
}

const styles = StyleSheet.create({
  subtitle: TEXTS.quiet,
  registry: { marginTop: SPACING.md },
});

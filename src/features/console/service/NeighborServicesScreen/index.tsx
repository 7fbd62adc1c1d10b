/*
 * Lists the services that neighbours offer, filtered by building and category. Two loads work
 * together: the buildings fill the first filter and confirm the choice made in it, and the
 * listings are fetched again whenever the confirmed building or the category changes. While that
 * runs, the earlier cards stay in view but faint, so the reader keeps their place.
 */
import { useState } from 'react';
import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';
import { propertiesAPI } from '@/api/properties';
import { serviceCatalogAPI } from '@/api/serviceCatalog';
import { SERVICE_CATEGORIES, type ServiceCategory } from '@/api/serviceWords';
import { COLORS, SPACING, TEXTS } from '@/config/theme';
import { text, useTranslation } from '@/i18n/text';
import { Combo } from '@/kit/fields/Combo';
import { FieldRow } from '@/kit/fields/Fields';
import { TabTitle } from '@/kit/layout/TabTitle';
import { AsyncList } from '@/kit/lists/AsyncList';
import { LiveRegion } from '@/kit/LiveRegion';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import { serviceCategoryName } from '@/kit/values/serviceCategory';
import { ServiceCard } from './ServiceCard';

/**
 * Stands for no filter in both combos. It never reaches the server, since `unlessAll` turns it
 * into undefined.
 */
const ALL = 'ALL';
/**
 * The cast is needed because comparing with `ALL` doesn't narrow the generic `V`.
 */
const unlessAll = <V extends string>(value: V | typeof ALL) => (value === ALL ? undefined : (value as V));

/** What neighbours of every building offer, only to be read. */
export default function NeighborServicesScreen() {
  const { t } = useTranslation('superadmin');
  // This is the raw choice. The code below uses `building`, which is `ALL` as long as the list
  // doesn't contain the chosen id.
  const [chosen, setBuilding] = useState(ALL);
  const [category, setCategory] = useState<ServiceCategory | typeof ALL>(ALL);
  // Loaded apart from the listings, so these don't wait for it. If it fails, the combo still
  // offers the entry for all buildings.
  const buildings = useAsyncData(async () => (await propertiesAPI.getAll()).properties, [], { initial: [] });
  // The chosen building may have been deleted meanwhile.
  const building = buildings.data.some(({ _id }) => _id === chosen) ? chosen : ALL;
  // The dependencies name `building` and not `chosen`: when a chosen building disappears from the
  // list, the value falls back to `ALL` and the listings are loaded again without that filter.
  const load = useAsyncData(
    () => serviceCatalogAPI.allNeighbors({ propertyId: unlessAll(building), category: unlessAll(category) }),
    [building, category],
    { initial: [] },
  );
  // False during the first load, when there is no earlier list to update.
  const isUpdating = load.loaded && load.loading;
  // Count and cards fade together, also when the data is outdated without a load running; the
  // spinner shows only during one.
  const isFaint = isUpdating || load.outdated;

  return (
    <AsyncList
      load={load}
      width="wide"
      skeleton="cards"
      header={
        <>
          <TabTitle title={text('nav:neighborServices')} />
          <FieldRow narrowest={160}>
            <Combo
              label={t('neighborSvc.buildingLabel')}
              options={
                buildings.loading && !buildings.loaded
                  ? []
                  : [
                      { value: ALL, label: t('neighborSvc.allBuildings') },
                      ...buildings.data.map(({ _id, name }) => ({ value: _id, label: name })),
                    ]
              }
              value={building}
              onChange={setBuilding}
            />
            <Combo
              label={t('neighborSvc.categoryLabel')}
              options={[
                { value: ALL, label: t('neighborSvc.allCategories') },
                ...SERVICE_CATEGORIES.map((value) => ({ value, label: serviceCategoryName(value) })),
              ]}
              value={category}
              onChange={setCategory}
            />
          </FieldRow>
          {load.loaded && (
            <View style={styles.line}>
              <Text style={[styles.count, isFaint && styles.faint]}>
                {t('neighborSvc.subtitle', { count: load.data.length })}
              </Text>
              <LiveRegion style={styles.line}>
                {isUpdating && (
                  <>
                    <ActivityIndicator size={16} color={COLORS.accent} />
                    <Text style={styles.count}>{t('neighborSvc.updating')}</Text>
                  </>
                )}
              </LiveRegion>
            </View>
          )}
        </>
      }
      empty={{ icon: 'store', title: t('neighborSvc.empty') }}
      renderItem={(listing) => <ServiceCard listing={listing} style={isFaint && styles.faint} />}
    />
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: SPACING.sm },
  count: TEXTS.small,
  faint: { opacity: 0.6 },
});

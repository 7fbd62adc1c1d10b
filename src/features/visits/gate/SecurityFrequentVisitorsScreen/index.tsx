/*
 * Takes the guard from a unit to one of its active frequent visitors and on to the check-in page.
 * Choosing a unit loads its people, a timer reloads them quietly, and the search works on what is
 * loaded. The card's verdict and the one handed to the next page both come from admissionOf, so
 * the guard finds there what the list has promised.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { frequentVisitorsAPI, type FrequentVisitor } from '@/api/frequentVisitors';
import { COLORS, SPACING, TEXTS, TYPOGRAPHY } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { hideToast } from '@/kit/feedback';
import { SearchField } from '@/kit/fields/SearchField';
import { UnitField, useBuildingUnits } from '@/kit/fields/UnitField';
import { AsyncList } from '@/kit/lists/AsyncList';
import { useSearch } from '@/kit/lists/search';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import { usePolling } from '@/kit/loading/usePolling';
import type { ScreenProps } from '@/kit/routing/screens';
import { admissionOf } from '../admission';
import { FrequentVisitorCard } from './FrequentVisitorCard';

/** For those who come without their pass: the unit, then the person. */
export default function SecurityFrequentVisitorsScreen({ navigation }: ScreenProps<'SecurityFrequentVisitors'>) {
  const { t } = useTranslation('security');
  const units = useBuildingUnits();
  const [unitId, setUnitId] = useState<string | null>(null);
  const [query, setQuery] = useState('');

  // Nothing is asked for until a unit is chosen, which is what unitId! relies on. The initial
  // empty array lets the length be read below before anything has loaded.
  const visitors = useAsyncData(
    async () => (await frequentVisitorsAPI.getAll({ unitId: unitId!, activeOnly: true })).frequentVisitors,
    [unitId],
    { initial: [], enabled: !!unitId, fresh: true },
  );
  // The verdict comes with each visitor and isn't worked out from the schedule here, so it takes a
  // reload to change it while the screen stays open.
  usePolling(visitors.reloadQuietly, 60_000); // who may enter changes with the hour
  const shown = useSearch(
    visitors.data,
    ({ name, document, relationship, phone }) => [name, document, relationship, phone],
    query,
  );

  const open = (visitor: FrequentVisitor) => {
    hideToast(); // about the visitor who was opened before
    // Without a token, admissionOf counts a visitor who has no verdict as allowed, and identifies
    // them to the next page by visitorId. A visitor with the id v1 and no accessCheck thus gives
    // canAccess true and visitorId v1.
    navigation.navigate('FrequentVisitorCheckIn', admissionOf(visitor));
  };

  const header = (
    <>
      <Text style={styles.text}>{t('securityFrequent.subtitle')}</Text>
      <UnitField
        units={units}
        failure={t('registerVisit.unitsLoadError')}
        placeholder={t('common.selectUnit')}
        label={t('securityFrequent.step1')}
        value={unitId}
        onChange={(next) => {
          setUnitId(next);
          // A name typed for the unit before could hide everybody in the next one.
          setQuery('');
        }}
      />
      {unitId && (
        <View style={styles.search}>
          <Text style={styles.label}>{t('securityFrequent.step2')}</Text>
          <SearchField value={query} onChange={setQuery} placeholder={t('securityFrequent.searchName')} />
        </View>
      )}
    </>
  );

  // The empty state looks at the loaded people and not at the shown ones: five loaded and none
  // shown means that the search found nobody, none loaded means that the unit has nobody. Before a
  // unit is chosen, neither is true, so an empty fragment is given.
  return (
    <AsyncList
      // Until a unit is chosen, pulling down reloads the units. Their field shows by itself whether they are loading.
      load={unitId ? visitors : { ...units, loaded: true, loading: false, error: null }}
      items={shown}
      query={query}
      skeleton="cards"
      header={header}
      empty={
        unitId ? (
          { icon: 'users', title: t(visitors.data.length ? 'securityFrequent.noMatch' : 'securityFrequent.empty') }
        ) : (
          <></>
        )
      }
      renderItem={(visitor) => (
        <FrequentVisitorCard
          visitor={visitor}
          canAccess={admissionOf(visitor).canAccess}
          onPress={() => open(visitor)}
        />
      )}
    />
  );
}

const styles = StyleSheet.create({
  text: TEXTS.small,
  search: { gap: SPACING.sm },
  label: { ...TYPOGRAPHY.label, color: COLORS.textSecondary },
});

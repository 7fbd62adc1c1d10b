/*
 * Takes a guard from a unit to one of its active frequent visitors and opens the check-in page
 * with that person and the verdict on their entry. The chosen unit drives the request, a timer
 * repeats it quietly, and the typed query narrows the loaded people on the device. An answer is
 * kept together with the unit it was asked for, so that people who came in for one unit can be
 * told from those of the unit chosen since.
 */
import { useMemo, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { frequentVisitorsAPI, type FrequentVisitor } from '../../../api/frequentVisitors';
import { COLORS, SPACING, TYPOGRAPHY } from '../../../config/theme';
import { useTranslation } from '../../../i18n/text';
import { AsyncList } from '../../../kit/AsyncList';
import type { ScreenProps } from '../../../kit/screens';
import { searchKey } from '../../../kit/search';
import { SearchField } from '../../../kit/SearchField';
import { ErrorBanner } from '../../../kit/states';
import { UnitPicker } from '../../../kit/UnitPicker';
import { useAsyncData } from '../../../kit/useAsyncData';
import { usePolling } from '../../../kit/usePolling';
import { FrequentVisitorCard } from './FrequentVisitorCard';
import { useBuildingUnits } from './useWalkIn';

/** For those who come without their pass: the unit, then the person. */
export default function SecurityFrequentVisitorsScreen({ navigation }: ScreenProps<'SecurityFrequentVisitors'>) {
  const { t } = useTranslation('security');
  const units = useBuildingUnits();
  const [unitId, setUnitId] = useState<string | null>(null);
  const [query, setQuery] = useState('');

  // Disabled while no unit is chosen, which is what unitId! relies on. The unit goes into the
  // result beside the visitors because the check below needs to know whose people these are. A
  // missing list counts as an empty one.
  const people = useAsyncData(
    async () => ({
      unitId,
      visitors: (await frequentVisitorsAPI.getAll({ unitId: unitId!, activeOnly: true })).frequentVisitors ?? [],
    }),
    [unitId],
    { enabled: Boolean(unitId) },
  );
  usePolling(people.reloadQuietly, 60_000); // who may enter changes with the hour
  // Another unit's people never stand under this one.
  const loaded = people.data?.unitId === unitId;
  // When the guard changes from unit A to unit B, the data may still be A's. It then counts as not
  // loaded and, unless there is an error, as loading, even if the request for B has not begun yet.
  const ofUnit = { ...people, loaded, loading: people.loading || (!loaded && !people.error) };
  const visitors = loaded ? people.data?.visitors : undefined;
  const shown = useMemo(() => (visitors ?? []).filter((visitor) => matches(visitor, query)), [visitors, query]);

  // A reason that came with the verdict goes before the general welcome. A refusal without a
  // reason is passed on with no message.
  const open = (visitor: FrequentVisitor, canAccess: boolean) =>
    navigation.navigate('FrequentVisitorCheckIn', {
      visitor,
      canAccess,
      message: visitor.accessCheck?.reason || (canAccess ? t('frequentCheckIn.accessAllowed') : undefined),
      visitorId: visitor._id,
    });

  const header = (
    <View style={styles.header}>
      <Text style={styles.text}>{t('securityFrequent.subtitle')}</Text>
      {units.error && (
        <ErrorBanner
          message={t('registerVisit.unitsLoadError')}
          error={units.error}
          retrying={units.loading}
          onRetry={units.reload}
        />
      )}
      <UnitPicker
        units={units.data}
        value={unitId}
        onChange={(next) => {
          setUnitId(next);
          // The query was typed for the people of the unit before; left in place, it could hide
          // everybody in the next one.
          setQuery('');
        }}
        label={t('securityFrequent.step1')}
        placeholder={t('common.selectUnit')}
        loading={units.loading && !units.data.length}
      />
      {unitId && (
        <View style={styles.search}>
          <Text style={styles.label}>{t('securityFrequent.step2')}</Text>
          <SearchField value={query} onChangeText={setQuery} placeholder={t('securityFrequent.searchName')} />
        </View>
      )}
    </View>
  );

  // Without a unit the list is handed over as loaded and free of errors, with the units' refresh
  // in place of the people's. The empty fragment then keeps it from saying that nobody was found
  // before anybody was looked for.
  return (
    <AsyncList
      load={unitId ? ofUnit : { ...ofUnit, loaded: true, error: null, refresh: units.refresh }}
      items={shown}
      skeleton="cards"
      header={header}
      empty={
        unitId ? (
          { icon: 'users', title: t(visitors?.length ? 'securityFrequent.noMatch' : 'securityFrequent.empty') }
        ) : (
          <></>
        )
      }
      renderItem={(visitor) => {
        // A visitor who comes without a verdict counts as allowed here; an explicit false is what
        // refuses them.
        const canAccess = visitor.accessCheck?.allowed ?? true;
        return <FrequentVisitorCard visitor={visitor} canAccess={canAccess} onPress={() => open(visitor, canAccess)} />;
      }}
    />
  );
}

/**
 * The fields are joined into one text, absent ones left out, so a query may match any of them.
 * Both sides go through searchKey to be compared in the same form.
 */
const matches = ({ name, document, relationship, phone }: FrequentVisitor, query: string) =>
  searchKey([name, document, relationship, phone].filter(Boolean).join(' ')).includes(searchKey(query));

const styles = StyleSheet.create({
  header: { gap: SPACING.md },
  text: { ...TYPOGRAPHY.bodySm, color: COLORS.textSecondary },
  search: { gap: SPACING.sm },
  label: { ...TYPOGRAPHY.label, color: COLORS.textSecondary },
});

/*
 * Lists parcels with filter chips and, for staff, a search field and a way to register a new one.
 * The chip decides what is asked of the server, whereas the search narrows what has already been
 * loaded, so typing sends no request. Both meet in `shown`, which `AsyncList` renders as cards; a
 * press hands the whole parcel on to the detail screen. A notification from the server loads the
 * current filter again.
 */
import { useState } from 'react';
import { packagesAPI, type Package } from '@/api/packages';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { hideToast } from '@/kit/feedback';
import { SearchField } from '@/kit/fields/SearchField';
import { TabTitle } from '@/kit/layout/TabTitle';
import { AsyncList } from '@/kit/lists/AsyncList';
import { FilterChips } from '@/kit/lists/FilterChips';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import { useServerEvent } from '@/kit/loading/useServerEvent';
import type { ScreenProps } from '@/kit/routing/screens';
import { useAuth } from '@/session/session';
import { PackageCard } from './PackageCard';
import { useParcelSearch } from './useParcelSearch';

/**
 * The keys are the chips, in this order, and also the last part of their translation keys, so a
 * new entry needs a text under `list.filters`. The values are the statuses to ask for; `undefined`
 * asks for parcels of every status.
 */
const FILTERS = { all: undefined, pending: 'NOTIFIED', delivered: 'DELIVERED' } as const;
type Filter = keyof typeof FILTERS;

/** The building's parcels for those who hand them over, their own for everybody else. */
export default function PackagesListScreen({ navigation }: ScreenProps<'MyPackages'>) {
  const { t } = useTranslation('packages');
  const isStaff = useAuth().hasRole(['SECURITY', 'ADMIN']);
  const [filter, setFilter] = useState<Filter>('all');
  const [search, setSearch] = useState('');
  // Trimmed once for both the search and the message that quotes it: ' nadie ' is searched and
  // shown as 'nadie', and spaces alone count as no search.
  const query = search.trim();

  const load = useAsyncData(
    async () => {
      const status = FILTERS[filter];
      // The two calls take the status differently: `getAll` wants an object, `getMyPackages` the
      // bare value. For 'pending' staff send `{ status: 'NOTIFIED' }`; for 'all' the `&&` yields
      // `undefined`, so no filter object is passed.
      const { packages = [] } = await (isStaff
        ? packagesAPI.getAll(status && { status })
        : packagesAPI.getMyPackages(status));
      return packages;
    },
    [filter, isStaff],
    { initial: [] },
  );
  useServerEvent('notification', load.reloadQuietly); // one has arrived or was handed over
  const shown = useParcelSearch(load.data, query);

  const register = () => navigation.navigate('RegisterPackage');
  const open = (parcel: Package) => {
    hideToast(); // about the parcel that was opened before
    navigation.navigate('PackageDetail', { package: parcel });
  };
  // Tells two kinds of emptiness apart by the loaded parcels, not by the shown ones. If some were
  // loaded, the search must have hidden them, and the way out is to clear it; otherwise there are
  // none for this chip, and staff are offered to register one.
  const empty = () => {
    if (load.data.length) {
      return {
        icon: 'search' as const,
        title: t('list.noResultsTitle'),
        message: t('list.noResultsText', { query }),
        actionLabel: t('list.clearSearch'),
        // Clears the search and leaves the chip as it is, so the parcels that are already loaded
        // come back.
        onAction: () => setSearch(''),
      };
    }
    const title = t('list.empty.title');
    // Residents get no action here, since registering is offered to staff alone.
    if (!isStaff) return { icon: 'package' as const, title, message: t('list.empty.textResident') };
    return {
      icon: 'package' as const,
      title,
      message: t('list.empty.textStaff'),
      actionLabel: t('list.empty.register'),
      onAction: register,
    };
  };

  return (
    <AsyncList
      load={load}
      items={shown}
      query={query}
      skeleton="list"
      empty={empty()}
      header={
        <>
          <TabTitle title={t('list.title')}>
            {isStaff && (
              <Button
                title={t('list.register')}
                accessibilityLabel={t('list.empty.register')}
                icon="plus"
                onPress={register}
              />
            )}
          </TabTitle>
          {isStaff && (
            <SearchField
              value={search}
              onChange={setSearch}
              placeholder={t('list.searchPlaceholder')}
              accessibilityLabel={t('list.searchLabel')}
            />
          )}
          <FilterChips
            accessibilityLabel={t('list.filtersLabel')}
            options={(Object.keys(FILTERS) as Filter[]).map((value) => ({ value, label: t(`list.filters.${value}`) }))}
            value={filter}
            onChange={setFilter}
          />
        </>
      }
      renderItem={(parcel) => <PackageCard parcel={parcel} withRecipient={isStaff} onPress={() => open(parcel)} />}
    />
  );
}

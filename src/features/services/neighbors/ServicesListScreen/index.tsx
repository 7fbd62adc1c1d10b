/*
 * Fetches services anew when the chosen chip or the promotions mode changes, and shows them as
 * cards below the chips. The chip is the only state held here: it decides the query, the wording
 * of an empty list and whether that list offers to add something. The floating button and the
 * empty list share one `post`, and a pressed card hands its loaded record on to the detail page.
 */
import { useState } from 'react';
import { MANAGERS } from '@/api/enums';
import { serviceCatalogAPI } from '@/api/serviceCatalog';
import { SERVICE_CATEGORIES, type ServiceCategory } from '@/api/serviceWords';
import { useTranslation } from '@/i18n/text';
import { FAB } from '@/kit/layout/FAB';
import { AsyncList } from '@/kit/lists/AsyncList';
import { FilterChips } from '@/kit/lists/FilterChips';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import type { ScreenProps } from '@/kit/routing/screens';
import { serviceCategoryName } from '@/kit/values/serviceCategory';
import { useAuth } from '@/session/session';
import { ServiceCard } from './ServiceCard';

type Filter = 'ALL' | ServiceCategory | 'SUSPENDED';

/** The building's directory of services, or the promotions that all buildings see. */
export default function ServicesListScreen({ navigation, route }: ScreenProps<'ServicesList'>) {
  const { t } = useTranslation('services');
  const { hasRole } = useAuth();
  const promoOnly = route.params?.promoOnly === true;
  const [filter, setFilter] = useState<Filter>('ALL');
  const load = useAsyncData(
    () => {
      // Sends the status alone: no category or promotion narrows the suspended ones.
      if (filter === 'SUSPENDED') return serviceCatalogAPI.list({ status: filter });
      return serviceCatalogAPI.list({
        promotional: promoOnly ? 'true' : undefined,
        category: filter === 'ALL' ? undefined : filter,
      });
    },
    [filter, promoOnly],
    { initial: [], fresh: true },
  );

  const mayPost = !hasRole(['SECURITY']);
  // In the promotions mode a new record starts as a promotion too; elsewhere no params go along.
  const post = () => navigation.navigate('CreateService', promoOnly ? { forcePromo: true } : undefined);
  const filters: Filter[] = ['ALL', ...SERVICE_CATEGORIES];
  // Not a category, so it is added by hand, at the end, for managers in the building's own
  // directory.
  if (!promoOnly && hasRole(MANAGERS)) filters.push('SUSPENDED');
  // With the suspended ones chosen, an empty list drops its message and action label, while the
  // floating button stays.
  const isInviting = mayPost && filter !== 'SUSPENDED';

  return (
    <AsyncList
      load={load}
      header={
        <FilterChips
          accessibilityLabel={t('filterA11y')}
          options={filters.map((value) => ({
            value,
            label: value === 'SUSPENDED' ? t('filter.suspended') : serviceCategoryName(value),
          }))}
          value={filter}
          onChange={setFilter}
        />
      }
      empty={{
        icon: 'wrench',
        title: t(filter === 'SUSPENDED' ? 'emptySuspended' : 'empty'),
        message: isInviting ? t('emptyMessage') : undefined,
        actionLabel: isInviting ? t('add') : undefined,
        onAction: post,
      }}
      renderItem={(listing) => (
        <ServiceCard listing={listing} onPress={() => navigation.navigate('ServiceDetail', { listing })} />
      )}
      fab={mayPost && <FAB label={t('add')} accessibilityLabel={t('add')} onPress={post} />}
    />
  );
}

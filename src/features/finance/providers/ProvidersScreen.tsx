/*
 * Lists the providers with a search field and leads to the form for a new or an existing one. The
 * whole list is loaded, and each query narrows it on the device.
 */
import { useState } from 'react';
import { providersAPI, type Provider } from '@/api/providers';
import { useTranslation } from '@/i18n/text';
import { SearchField } from '@/kit/fields/SearchField';
import { FAB } from '@/kit/layout/FAB';
import { AsyncList } from '@/kit/lists/AsyncList';
import { useSearch } from '@/kit/lists/search';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import type { ScreenProps } from '@/kit/routing/screens';
import { ProviderRow } from './ProviderRow';

/**
 * The texts that a search looks through. Phone numbers are not among them, so '6540' finds no
 * provider by its number.
 */
const namesOf = ({ name, service, contacts }: Provider) => [
  name,
  service,
  ...(contacts ?? []).map((contact) => contact.name),
];

/** Who works for the building, and whom to call there. */
export default function ProvidersScreen({ navigation }: ScreenProps<'Providers'>) {
  const { t } = useTranslation('adminOps');
  // The initial empty array lets `load.data.length` be read before the first answer.
  const load = useAsyncData(async () => (await providersAPI.list()).providers, [], { initial: [] });
  const [query, setQuery] = useState('');
  // `empty` below looks at the unfiltered data: providers without a match give the "no matches"
  // text, and no providers at all give the offer to add one.
  const found = useSearch(load.data, namesOf, query);

  const add = () => navigation.navigate('ProviderEdit', { isNew: true });
  const addLabel = t('providers.list.add');

  return (
    <AsyncList
      load={load}
      items={found}
      query={query}
      header={
        load.data.length > 0 && (
          <SearchField value={query} onChange={setQuery} placeholder={t('providers.list.searchPlaceholder')} />
        )
      }
      empty={
        load.data.length
          ? { icon: 'search', title: t('providers.list.noMatches', { query: query.trim() }) }
          : { icon: 'truck', title: t('providers.list.empty'), actionLabel: addLabel, onAction: add }
      }
      renderItem={(provider) => (
        <ProviderRow provider={provider} onPress={() => navigation.navigate('ProviderEdit', { provider })} />
      )}
      fab={load.loaded && <FAB label={addLabel} accessibilityLabel={addLabel} onPress={add} />}
    />
  );
}

/*
 * Loads all assemblies once and shows them under two tabs. `sortAssemblies` picks and orders those
 * of the chosen tab from the loaded list, so changing tabs sends no request. A press on a card
 * leads to its detail, and users who can manage also get ways to create an assembly.
 */
import { useCallback, useMemo, useState } from 'react';
import { assemblyAPI, type Assembly } from '@/api/assembly';
import { useTranslation } from '@/i18n/text';
import { SegmentedControl } from '@/kit/fields/SegmentedControl';
import { FAB } from '@/kit/layout/FAB';
import { AsyncList } from '@/kit/lists/AsyncList';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import type { ScreenProps } from '@/kit/routing/screens';
import { useAssemblyPermissions } from '../useAssemblyPermissions';
import { AssemblyCard } from './AssemblyCard';
import { sortAssemblies, type AssembliesTab } from './sortAssemblies';

/** The building's owners' assemblies, upcoming and past. */
export default function AssembliesListScreen({ navigation }: ScreenProps<'AssembliesList'>) {
  const { t } = useTranslation('assemblies');
  const { canManage } = useAssemblyPermissions();
  const [tab, setTab] = useState<AssembliesTab>('upcoming');
  const load = useAsyncData(async () => (await assemblyAPI.getAll()).assemblies, [], { initial: [] });
  // Sorted again just when the data or the tab changes. The assemblies themselves stay the same
  // objects, which lets the memoized cards skip renders.
  const shown = useMemo(() => sortAssemblies(load.data, tab), [load.data, tab]);
  // Kept stable for the memoized cards: a new function on each render would make them all render
  // again.
  const open = useCallback(
    ({ _id }: Assembly) => navigation.navigate('AssemblyDetail', { assemblyId: _id }),
    [navigation],
  );
  // Serves both the floating button and the empty upcoming list. The latter gets it for everybody,
  // but a label for the action just with `canManage`; the past tab offers no action.
  const add = () => navigation.navigate('CreateAssembly');

  return (
    <AsyncList
      load={load}
      items={shown}
      skeleton="cards"
      errorMessage={t('list.loadError')}
      header={
        load.loaded && (
          <SegmentedControl
            accessibilityLabel={t('list.filterLabel')}
            options={[
              { value: 'upcoming', label: t('list.upcoming') },
              { value: 'past', label: t('list.past') },
            ]}
            value={tab}
            onChange={setTab}
          />
        )
      }
      renderItem={(assembly) => <AssemblyCard assembly={assembly} onOpen={open} />}
      empty={
        tab === 'past'
          ? { icon: 'gavel', title: t('list.emptyPastTitle'), message: t('list.emptyPastText') }
          : {
              icon: 'gavel',
              title: t('list.emptyUpcomingTitle'),
              message: t('list.emptyUpcomingText'),
              actionLabel: canManage ? t('list.newAssembly') : undefined,
              onAction: add,
            }
      }
      fab={canManage && <FAB label={t('list.new')} accessibilityLabel={t('list.newAssembly')} onPress={add} />}
    />
  );
}

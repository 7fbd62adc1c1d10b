/*
 * Loads the gym once for both tabs and switches between machines and routines. The forms and the
 * generation live in this component, which stays mounted while the tabs come and go. Each of their
 * hooks gets load.follow to bring in what the server has made, whereas the tabs change the loaded
 * data directly through load.setData.
 */
import { useRef, useState } from 'react';
import { StyleSheet, View, type ScrollViewInstance } from 'react-native';
import { COLORS, SPACING } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { SegmentedControl } from '@/kit/fields/SegmentedControl';
import { useUnsavedChanges } from '@/kit/forms/useUnsavedChanges';
import { getContentWidthStyle } from '@/kit/layout/contentWidth';
import { AsyncScreen } from '@/kit/loading/AsyncScreen';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import { Equipment } from './Equipment';
import { fetchAll } from './fetchAll';
import { Routines } from './Routines';
import { useGeneration } from './useGeneration';
import { useNewMachines } from './useNewMachines';
import { useNewRoutine } from './useNewRoutine';

/** Where the administration manages the gym: its machines, and the routines that are generated from them. */
export default function GymAdminScreen() {
  const { t } = useTranslation('gym');
  const [tab, setTab] = useState<'equipos' | 'rutinas'>('equipos');
  const load = useAsyncData(fetchAll, [], { initial: { equipment: [], routines: [] } });
  const { equipment, routines } = load.data;
  // One scroll view serves both tabs, so its position has to be reset by hand when the tab
  // changes.
  const page = useRef<ScrollViewInstance>(null);

  // Here and not in the tabs: what is typed or running must outlive a change of tab.
  const newMachines = useNewMachines(load.follow);
  const newRoutine = useNewRoutine(load.follow);
  // Gets the routines as they are now loaded, since its progress is counted by comparing them with
  // those from the start of the run.
  const generation = useGeneration(routines, load.follow);
  // A form that is being sent is still among the changed ones, so the two counts differ only if
  // some input isn't on its way yet. With both forms dirty and one of them busy, 2 > 1 reports
  // unsaved changes and a running save; with just one form, dirty and busy, 1 > 1 reports the save
  // alone.
  const changed = [newMachines, newRoutine].filter(({ dirty }) => dirty);
  const sent = changed.filter(({ busy }) => busy);
  useUnsavedChanges(changed.length > sent.length, {}, sent.length > 0);

  return (
    <View style={styles.screen}>
      {load.loaded && (
        <View style={[styles.tabs, getContentWidthStyle('list')]}>
          <SegmentedControl
            options={[
              { value: 'equipos', label: t('admin.tab.equipos') },
              { value: 'rutinas', label: t('admin.tab.rutinas') },
            ]}
            value={tab}
            onChange={(next) => {
              setTab(next);
              // Without this, the other tab would open as far down as the last one was scrolled.
              page.current?.scrollTo({ y: 0, animated: false });
            }}
          />
        </View>
      )}
      <AsyncScreen ref={page} load={load} skeleton="cards">
        {() =>
          tab === 'equipos' ? (
            <Equipment machines={equipment} added={newMachines} setGym={load.setData} />
          ) : (
            <Routines routines={routines} form={newRoutine} generation={generation} setGym={load.setData} />
          )
        }
      </AsyncScreen>
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: COLORS.background },
  tabs: { paddingHorizontal: SPACING.lg, paddingTop: SPACING.lg, paddingBottom: SPACING.sm },
});

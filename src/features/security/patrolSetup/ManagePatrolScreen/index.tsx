/*
 * Loads control points and routes together and shows them as two tabs of one scrolling page. Both
 * parts get the same points and the same reload, so a point changed on one tab also reaches the
 * route form on the other. The tab only decides which part is visible, while the data and the
 * scroll position belong to the page.
 */
import { useRef, useState } from 'react';
import { StyleSheet, View, type ScrollViewInstance } from 'react-native';
import { patrolAPI } from '@/api/patrol';
import { COLORS, SPACING } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { SegmentedControl } from '@/kit/fields/SegmentedControl';
import { getContentWidthStyle } from '@/kit/layout/contentWidth';
import { AsyncScreen } from '@/kit/loading/AsyncScreen';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import { Points } from './Points';
import { Routes } from './Routes';

async function loadSetup() {
  // The requests run side by side, and if either fails the whole load fails. An answer that lacks
  // its list counts as an empty one.
  const [{ controlPoints = [] }, { routes = [] }] = await Promise.all([
    patrolAPI.getControlPoints(),
    patrolAPI.getRoutes(),
  ]);
  return { points: controlPoints, routes };
}

/** Where the administration lays out the rounds: their control points, and the routes that lead past them. */
export default function ManagePatrolScreen() {
  const { t } = useTranslation('adminUsers');
  const [tab, setTab] = useState<'points' | 'routes'>('points');
  // The empty lists let the lines below read `points` and `routes` before the first answer is
  // there.
  const load = useAsyncData(loadSetup, [], { initial: { points: [], routes: [] } });
  const { points, routes } = load.data;
  const page = useRef<ScrollViewInstance>(null);
  // Does nothing while no scroll view is attached to the ref.
  const goToTop = (animated: boolean) => page.current?.scrollTo({ y: 0, animated });
  const part = { points, reload: load.reloadQuietly, goToForm: () => goToTop(true) };

  return (
    <View style={styles.screen}>
      {load.loaded && (
        <View style={[styles.tabs, getContentWidthStyle('form')]}>
          <SegmentedControl
            accessibilityLabel={t('patrol.tabsLabel')}
            options={[
              { value: 'points', label: t('patrol.tabPoints', { count: points.length }) },
              { value: 'routes', label: t('patrol.tabRoutes', { count: routes.length }) },
            ]}
            value={tab}
            onChange={(next) => {
              setTab(next);
              // The tabs share one scroll view, so the offset of the tab being left would carry
              // over to the next. The jump is not animated because the content changes at the same
              // moment.
              goToTop(false);
            }}
          />
        </View>
      )}
      <AsyncScreen ref={page} load={load} skeleton="cards" width="form">
        {() => (
          // Both stay mounted, or switching tabs would lose what was typed.
          <>
            <View style={tab === 'points' ? styles.part : styles.hidden}>
              <Points {...part} />
            </View>
            <View style={tab === 'routes' ? styles.part : styles.hidden}>
              <Routes {...part} routes={routes} />
            </View>
          </>
        )}
      </AsyncScreen>
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: COLORS.background },
  tabs: { paddingHorizontal: SPACING.lg, paddingTop: SPACING.lg, paddingBottom: SPACING.sm },
  part: { gap: SPACING.lg },
  hidden: { display: 'none' },
});

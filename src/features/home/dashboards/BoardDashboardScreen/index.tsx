/*
 * Loads the board's summary and lays it out as a page: alerts first, then the person's own unit,
 * the key figures and the tiles to other screens. A single load feeds the alerts and the figures,
 * and its `reload` also serves the retry buttons. The header and the stale banner stand outside
 * the part that needs data, so they are there before it arrives and after a failure.
 */
import { StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { ADMINISTRATION, MANAGERS } from '@/api/enums';
import { statsAPI } from '@/api/stats';
import { SPACING, TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { ScreenContainer } from '@/kit/layout/ScreenContainer';
import { TileGrid } from '@/kit/layout/TileGrid';
import { useIsTight } from '@/kit/layout/useIsTight';
import { InTurn } from '@/kit/loading/InTurn';
import { pullToRefresh } from '@/kit/loading/refresh';
import { ErrorBanner, ErrorState, LoadingState, StaleBanner } from '@/kit/loading/states';
import type { ScreenProps } from '@/kit/routing/screens';
import { SectionTitle } from '@/kit/SectionHead';
import { useAuth } from '@/session/session';
import { asBoard } from '../../target';
import { useFreeRuns } from '../../useFreeRuns';
import { navigateFromAlert, visibleAlerts } from '../alerts';
import { AttentionSection } from '../AttentionSection';
import { OwnUnit } from '../OwnUnit';
import { useDashboard } from '../useDashboard';
import { Access } from './Access';
import { Header } from './Header';
import { KpiCard } from './KpiCard';
import { kpisOf } from './kpis';

/**
 * A window of 1024 gets three columns, one of 1023 gets two.
 */
const WIDE = 1024;

/** The board's landing screen; owners who sit on the board open it from their home. */
export default function BoardDashboardScreen(props: ScreenProps<'Dashboard' | 'BoardPanel'>) {
  const { t } = useTranslation('board');
  const { user, hasRole } = useAuth();
  // Owners and residents get a wrapped navigation. Everything below must be handed this one and
  // not `props.navigation`, or what they open from here would skip the wrapping.
  const navigation = hasRole(['OWNER', 'RESIDENT']) ? asBoard(props.navigation) : props.navigation;
  const columns = useWindowDimensions().width >= WIDE ? 3 : 2;
  const isTight = useIsTight();
  const load = useDashboard(statsAPI.getBoardSummary, { showsWithoutAlerts: true });
  // Hooks have to run in the same order on each render, so they all stand above the early return
  // for a missing user; the role goes in as an argument instead of deciding whether the hook is
  // called.
  const freeRuns = useFreeRuns(hasRole(['BOARD']));
  if (!user) return null;

  // Without data, the page shows placeholders while loading and an error with a retry otherwise.
  // Once there is data it stays on screen during a reload. `alertsFailed` is a separate case: the
  // summary came but its alerts did not, so a banner is passed for the alerts' place and the
  // figures still show. On tight screens the figures go into one column, while `Access` gets the
  // plain column count.
  const { data, loading, error, reload } = load;
  return (
    <ScreenContainer padded refreshControl={pullToRefresh(load)} contentContainerStyle={styles.page}>
      <StaleBanner load={load} />
      {/* Also while nothing has loaded: it switches to the person's other buildings. */}
      <Header user={user} isTab={props.route.name !== 'BoardPanel'} />
      {!data && (loading ? <LoadingState variant="cards" /> : <ErrorState error={error} onRetry={reload} />)}
      {data && (
        <InTurn>
          <AttentionSection
            // Owners who sit on the board see the same alerts here as the board.
            alerts={visibleAlerts(data.alerts, 'BOARD')}
            navigation={navigation}
            onOpen={(alert) => navigateFromAlert(navigation, alert, hasRole(ADMINISTRATION))}
            instead={
              data.alertsFailed && (
                <ErrorBanner error={null} message={t('attentionError')} retrying={loading} onRetry={reload} />
              )
            }
          />
          <OwnUnit stays load={freeRuns} navigation={navigation} />
          <View style={styles.section}>
            <SectionTitle title={t('sections.kpis')} />
            <Text style={styles.hint}>{t('refreshHint')}</Text>
            <TileGrid columns={isTight ? 1 : columns} fill>
              {kpisOf(data.figures, t).map((kpi) => (
                <KpiCard key={kpi.title} kpi={kpi} navigation={navigation} />
              ))}
            </TileGrid>
          </View>
          <Access full={hasRole(MANAGERS)} navigation={navigation} columns={columns} />
        </InTurn>
      )}
    </ScreenContainer>
  );
}

const styles = StyleSheet.create({
  page: { gap: SPACING.xl, paddingBottom: SPACING.xxl },
  section: { gap: SPACING.sm },
  hint: TEXTS.small,
});

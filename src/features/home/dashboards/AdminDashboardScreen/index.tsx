/*
 * Puts together the administration's landing screen around a single load of the admin statistics.
 * That load feeds the pull-to-refresh, the stale banner and the overview, and its alerts also
 * supply the counts on the tiles. The blocks inside `InTurn` stand in the order in which they are
 * written.
 */
import { StyleSheet } from 'react-native';
import { statsAPI } from '@/api/stats';
import { SPACING } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { ScreenContainer } from '@/kit/layout/ScreenContainer';
import { ListRow } from '@/kit/lists/ListRow';
import { RowGroup } from '@/kit/lists/RowGroup';
import { InTurn } from '@/kit/loading/InTurn';
import { pullToRefresh } from '@/kit/loading/refresh';
import { StaleBanner } from '@/kit/loading/states';
import type { ScreenProps } from '@/kit/routing/screens';
import { useAuth } from '@/session/session';
import { visibleAlerts } from '../alerts';
import { OwnUnit } from '../OwnUnit';
import { useDashboard } from '../useDashboard';
import { Header } from './Header';
import { Operation } from './Operation';
import { Overview } from './Overview';

/** The administration's landing screen. */
export default function AdminDashboardScreen({ navigation }: ScreenProps<'Dashboard'>) {
  const { t } = useTranslation('adminUsers');
  const { user } = useAuth();
  // The API function is handed over uncalled so that the hook can run it again on reload. This
  // call must stay above the early return, because React needs the same hooks in the same order on
  // every render.
  const load = useDashboard(statsAPI.getAdminStats);
  if (!user) return null;
  // Filtered once and shared by `Overview` and `Operation`, so a tile cannot count an alert that
  // the list was denied. Before the first data arrives it is an empty list.
  const alerts = visibleAlerts(load.data?.alerts ?? []);

  return (
    <ScreenContainer padded refreshControl={pullToRefresh(load)} contentContainerStyle={styles.page}>
      <Header user={user} />
      <StaleBanner load={load} />
      <InTurn>
        <Overview stays load={load} alerts={alerts} navigation={navigation} />
        <OwnUnit navigation={navigation} />
        <Operation alerts={alerts} navigation={navigation} />
        <RowGroup>
          <ListRow
            icon="settings"
            title={t('dashboard.config.title')}
            subtitle={t('dashboard.config.subtitle')}
            subtitleLines={0}
            accessibilityLabel={t('dashboard.config.title')}
            onPress={() => navigation.navigate('AdminSettings')}
          />
        </RowGroup>
      </InTurn>
    </ScreenContainer>
  );
}

const styles = StyleSheet.create({ page: { gap: SPACING.xl, paddingBottom: SPACING.xxl } });

import { StyleSheet } from 'react-native';
import { statsAPI } from '../../../../api/stats';
import { SPACING } from '../../../../config/theme';
import { useTranslation } from '../../../../i18n/text';
import { Card } from '../../../../kit/Card';
import { ListRow } from '../../../../kit/ListRow';
import { pullToRefresh } from '../../../../kit/refresh';
import { RowGroup } from '../../../../kit/RowGroup';
import { ScreenContainer } from '../../../../kit/ScreenContainer';
import type { ScreenProps } from '../../../../kit/screens';
import { ErrorState, LoadingState, StaleBanner } from '../../../../kit/states';
import { useAuth } from '../../../../session/session';
import { navigateFromAlert, visibleAlerts } from '../alerts';
import { AttentionSection } from '../AttentionSection';
import { useDashboard } from '../useDashboard';
import { BuildingFigures } from './BuildingFigures';
import { Header } from './Header';
import { Operation } from './Operation';

/** The administration's landing screen. */
export default function AdminDashboardScreen({ navigation }: ScreenProps<'Dashboard'>) {
  const { t } = useTranslation('adminUsers');
  const { user } = useAuth();
  const load = useDashboard(statsAPI.getAdminStats);
  const { data, loaded, loading, error, reload } = load;
  if (!user) return null;
  const alerts = visibleAlerts(data?.alerts ?? []);

  /** While nothing could be loaded yet. */
  const renderAttention = () => {
    if (loaded) return undefined;
    if (loading) return <LoadingState rows={2} />;
    return (
      <Card variant="elevated" noPadding>
        <ErrorState
          title={t('dashboard.loadError.title')}
          message={t('dashboard.loadError.message')}
          error={error}
          onRetry={reload}
        />
      </Card>
    );
  };

  return (
    <ScreenContainer padded refreshControl={pullToRefresh(load)} contentContainerStyle={styles.page}>
      <Header user={user} />
      <StaleBanner load={load} />
      <AttentionSection
        alerts={alerts}
        navigation={navigation}
        onOpen={(alert) => navigateFromAlert(navigation, alert, true)}
        tellsRest
        instead={renderAttention()}
      />
      {(loaded || loading) && <BuildingFigures stats={data?.figures} />}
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
    </ScreenContainer>
  );
}

const styles = StyleSheet.create({ page: { gap: SPACING.xl, paddingBottom: SPACING.xxl } });

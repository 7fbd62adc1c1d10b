/*
 * Shows the alerts and, below them, the building's figures, both from the one load that the screen
 * owns. While nothing has loaded yet, a placeholder or an error card takes the place of the
 * alerts; afterwards `AttentionSection` shows the list itself.
 */
import type { AdminStats, AttentionAlert } from '@/api/stats';
import { useTranslation } from '@/i18n/text';
import { Card } from '@/kit/Card';
import type { Block } from '@/kit/loading/InTurn';
import { ErrorState, LoadingState } from '@/kit/loading/states';
import type { Navigation } from '@/kit/routing/openRoute';
import { navigateFromAlert } from '../alerts';
import { AttentionSection } from '../AttentionSection';
import type { useDashboard } from '../useDashboard';
import { BuildingFigures } from './BuildingFigures';

/**
 * `stays` is declared for the sake of the enclosing `InTurn`, where the screen sets it on this
 * element; the component does not read it.
 */
interface Props extends Pick<Block, 'stays'> {
  load: ReturnType<typeof useDashboard<AdminStats>>;
  alerts: AttentionAlert[];
  navigation: Navigation;
}

/** The administration's alerts, and the building in figures. */
export function Overview({ load: { data, loaded, loading, error, reload }, alerts, navigation }: Props) {
  const { t } = useTranslation('adminUsers');

  /** In place of the alerts, until the first load has succeeded. */
  const renderAttention = () => {
    // Tested before `loading`, so that a later reload leaves the alerts on screen. Undefined lets
    // `AttentionSection` fall through to its own content.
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

  // After a failed first load the figures are left out, and the error card stands alone with its
  // retry. During that load they are rendered with undefined stats.
  return (
    <>
      <AttentionSection
        alerts={alerts}
        navigation={navigation}
        onOpen={(alert) => navigateFromAlert(navigation, alert, true)}
        tellsRest
        instead={renderAttention()}
      />
      {(loaded || loading) && <BuildingFigures stats={data?.figures} />}
    </>
  );
}

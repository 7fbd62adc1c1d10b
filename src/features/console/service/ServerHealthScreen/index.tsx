/*
 * Shows the operator the state of the server and, below it, the cards for app versions and season.
 * One load of the health data feeds the overall state, the resource cards and the runtime details,
 * and polling renews it. The version and season cards load and save their own data, but they are
 * rendered inside the loaded part, so they appear only once there is health data to show.
 */
import { StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { statsAPI, type ServerHealth } from '@/api/stats';
import { SPACING, TEXTS, TYPOGRAPHY } from '@/config/theme';
import { formatTime } from '@/i18n/format';
import { text, useTranslation } from '@/i18n/text';
import { Card } from '@/kit/Card';
import { FormScreen } from '@/kit/forms/FormScreen';
import { Icon } from '@/kit/Icon';
import { IconLine } from '@/kit/IconLine';
import { TabTitle } from '@/kit/layout/TabTitle';
import { TileGrid } from '@/kit/layout/TileGrid';
import { AsyncPart } from '@/kit/loading/AsyncPart';
import { pullToRefresh } from '@/kit/loading/refresh';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import { usePolling } from '@/kit/loading/usePolling';
import { AppVersionCard } from './AppVersionCard';
import { LOOKS, resourcesOf, sizeOf, stateOf, timeUp } from './health';
import { ResourceCard } from './ResourceCard';
import { SeasonCard } from './SeasonCard';

/**
 * In milliseconds, so the figures are renewed every 15 seconds.
 */
const EVERY = 15_000;

/** The server's health, and what it tells every app: which versions may run, and the season's look. */
export default function ServerHealthScreen() {
  const { t } = useTranslation('superadmin');
  // Read from a hook, so the grids change between one and two columns when the window is resized
  // across 900.
  const columns = useWindowDimensions().width >= 900 ? 2 : 1;
  const load = useAsyncData(statsAPI.getServerHealth, []);
  // Polling is tied to the first successful load; until then, the loading part deals with waiting
  // and errors.
  usePolling(load.reloadQuietly, EVERY, load.loaded);
  return (
    <FormScreen width="wide" refreshControl={pullToRefresh(load)}>
      <TabTitle title={text('nav:serverHealth')} />
      <AsyncPart load={load} rows={3} errorTitle={t('health.error')} style={styles.page}>
        {(health) => (
          <>
            <Overall health={health} />
            <TileGrid columns={columns} gap={SPACING.lg}>
              {resourcesOf(health, t).map((resource) => (
                <ResourceCard key={resource.label} resource={resource} />
              ))}
            </TileGrid>
            <TileGrid columns={columns} gap={SPACING.lg}>
              <AppVersionCard />
              <View style={styles.page}>
                <SeasonCard />
                <Runtime health={health} />
              </View>
            </TileGrid>
            <Text style={styles.footnote}>{t('health.autoRefresh')}</Text>
          </>
        )}
      </AsyncPart>
    </FormScreen>
  );
}

/**
 * The overall state comes from the server's own status and isn't derived from the resources, so
 * the two can differ. An unknown status is shown as "ok".
 */
function Overall({ health: { status, host } }: { health: ServerHealth }) {
  const { t } = useTranslation('superadmin');
  const state = stateOf(status);
  const { color, icon } = LOOKS[state];
  return (
    <Card gap={SPACING.md} style={[styles.overall, { borderColor: color }]}>
      <Icon name={icon} size={32} color={color} />
      <View style={styles.texts}>
        <Text style={[styles.state, { color }]}>{t(`health.status.${state}`)}</Text>
        <Text style={styles.host}>{host}</Text>
      </View>
    </Card>
  );
}

/**
 * Details of the server's process, with the time of the measurement, by which the operator can
 * tell how fresh the figures are.
 */
function Runtime({ health }: { health: ServerHealth }) {
  const { t } = useTranslation('superadmin');
  // Within this function, "process" is the one the server reported, not the global of that name.
  const { node, process, uptimeSec, timestamp } = health;
  return (
    <Card gap={SPACING.sm}>
      <IconLine icon="server">{`Node ${node} · PID ${process.pid} · ${sizeOf(process.rss)}`}</IconLine>
      <IconLine icon="clock">
        {`${t('health.uptime')} ${timeUp(uptimeSec)} · ${t('health.updated')} ${formatTime(timestamp)}`}
      </IconLine>
    </Card>
  );
}

const styles = StyleSheet.create({
  page: { gap: SPACING.lg },
  overall: { flexDirection: 'row', alignItems: 'center', borderWidth: 2 },
  texts: { flex: 1 },
  state: TYPOGRAPHY.h3,
  host: TEXTS.small,
  footnote: { ...TEXTS.tiny, textAlign: 'center' },
});

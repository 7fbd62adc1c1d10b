/*
 * Shows the alerts, today's calendar and, for staff, the open reports, all brought by one
 * `loadAttention` call. Each part arrives as a list or, if its request failed, as null, and
 * `block` turns either into rows, an empty message or an error banner, so one failed part does not
 * hide the others. The user's roles decide which alerts and blocks appear and which navigation the
 * links use.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { ADMINISTRATION, STAFF } from '@/api/enums';
import { roleOf } from '@/api/refs';
import { COLORS, SPACING } from '@/config/theme';
import { panamaDateKey } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { ScreenContainer } from '@/kit/layout/ScreenContainer';
import { AsyncPart } from '@/kit/loading/AsyncPart';
import { pullToRefresh } from '@/kit/loading/refresh';
import { ErrorBanner } from '@/kit/loading/states';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import { useServerEvent } from '@/kit/loading/useServerEvent';
import { Notice } from '@/kit/Notice';
import type { ScreenProps } from '@/kit/routing/screens';
import { SectionHead, SectionTitle } from '@/kit/SectionHead';
import { useAuth } from '@/session/session';
import { asBoard } from '../../target';
import { AlertCard } from '../AlertCard';
import { navigateFromAlert, visibleAlerts } from '../alerts';
import { CalendarCard, NothingHere, ReportCard } from './blocks';
import { loadAttention } from './loadAttention';

/** All alerts, with today's calendar and the open reports. */
export default function AttentionScreen(props: ScreenProps<'Attention'>) {
  const { t } = useTranslation('adminUsers');
  const { user, hasRole } = useAuth();
  const role = roleOf(user);
  const sitsOnBoard = hasRole(['OWNER', 'RESIDENT']);
  // Owners and residents get the navigation wrapped by `asBoard`. The links below must use this
  // constant rather than `props.navigation`, or they would bypass the wrapper.
  const navigation = sitsOnBoard ? asBoard(props.navigation) : props.navigation;
  // Decides both whether the reports are requested and whether their block is drawn. Without it
  // `loadAttention` fills that part with an empty list, not null.
  const seesReports = hasRole(STAFF);
  // Worked out on every render. As a dependency of the load, it brings in the new day's entries at
  // the first render after the date has changed.
  const today = panamaDateKey();
  const load = useAsyncData(() => loadAttention(today, seesReports), [today, seesReports]);
  // The event repeats the whole load, calendar and reports included, not the alerts alone.
  useServerEvent('alerts:changed', load.reloadQuietly);

  const openCalendar = () => navigation.navigate('Calendar');
  // Opens the list with the same ACTIVE filter that `loadAttention` uses for its request.
  const toReports = () => navigation.navigate('Reports', { statusFilter: 'ACTIVE' });
  /** A block's content, or its own failure. */
  const block = <T,>(items: T[] | null, failure: string, empty: ReactNode, row: (item: T) => ReactNode) => {
    // Null means failure, while an empty list is truthy and goes on to the next line. The banner
    // gets no error object because `loadAttention` has logged the reason and kept only null.
    // Retrying repeats all the requests, not just the one that failed.
    if (!items) return <ErrorBanner error={null} message={failure} retrying={load.loading} onRetry={load.reload} />;
    return items.length ? items.map(row) : empty;
  };

  // `alerts && …` passes a null on untouched, so `block` can still tell failure from emptiness.
  // Alert rows are keyed by type, which relies on each type occurring once; calendar rows join
  // kind and id, so that equal ids of different kinds do not clash.
  return (
    <ScreenContainer padded refreshControl={pullToRefresh(load)} contentContainerStyle={styles.page}>
      <AsyncPart load={load} skeleton="cards" rows={4} style={styles.loaded}>
        {({ alerts, todayItems, openReports }) => (
          <>
            <View style={styles.block}>
              <SectionTitle title={t('dashboard.attention.attentionTitle')} />
              {block(
                alerts && visibleAlerts(alerts, role),
                t('dashboard.attention.loadErrorAlerts'),
                <Notice
                  tone="success"
                  title={t('dashboard.attention.emptyTitle')}
                  text={t('dashboard.attention.emptySubtitle')}
                />,
                (alert) => (
                  <AlertCard
                    key={alert.type}
                    alert={alert}
                    onPress={() => navigateFromAlert(navigation, alert, hasRole(ADMINISTRATION), role)}
                  />
                ),
              )}
            </View>

            <View style={styles.block}>
              <SectionHead
                icon="calendar"
                title={t('dashboard.attention.todayTitle')}
                link={{ spoken: t('dashboard.attention.openCalendarA11y'), onPress: openCalendar }}
              />
              {block(
                todayItems,
                t('dashboard.attention.loadErrorToday'),
                <NothingHere text={t('dashboard.attention.todayEmpty')} />,
                (item) => (
                  <CalendarCard key={`${item.kind} ${item.id}`} item={item} onPress={openCalendar} />
                ),
              )}
            </View>

            {seesReports && (
              <View style={styles.block}>
                <SectionHead
                  icon="triangle-alert"
                  color={COLORS.warning}
                  title={t('dashboard.attention.reportsTitle')}
                  link={{ spoken: t('dashboard.attention.openReportsA11y'), onPress: toReports }}
                />
                {block(
                  openReports,
                  t('dashboard.attention.loadErrorReports'),
                  <NothingHere text={t('dashboard.attention.reportsEmpty')} />,
                  (report) => (
                    <ReportCard
                      key={report._id}
                      report={report}
                      onPress={() => navigation.navigate('ReportDetail', { reportId: report._id })}
                    />
                  ),
                )}
              </View>
            )}
          </>
        )}
      </AsyncPart>
    </ScreenContainer>
  );
}

/**
 * The gaps are nested: `page` spaces the container's children, `loaded` the blocks, and the
 * smaller `block` a heading from its rows.
 */
const styles = StyleSheet.create({
  page: { gap: SPACING.lg, paddingBottom: SPACING.xxl },
  loaded: { gap: SPACING.xl },
  block: { gap: SPACING.sm },
});

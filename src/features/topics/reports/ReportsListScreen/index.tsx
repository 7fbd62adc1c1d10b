/*
 * Lists reports under filter chips and leads to a report, to the form for a new one and to the AI
 * summary. The role decides which call is made, which filters appear and which status is
 * preselected. The chips and the route's params both end up in the same state, and a change of
 * that state makes `useAsyncData` load again. Server events refresh the list through
 * `load.follow`. While a new filter loads, the former rows stay visible but dimmed.
 */
import { useCallback, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { ADMINISTRATION, ReportCategory, ReportStatus, STAFF } from '@/api/enums';
import { reportAPI, type Report } from '@/api/report';
import { useTranslation } from '@/i18n/text';
import { FAB } from '@/kit/layout/FAB';
import { TabTitle } from '@/kit/layout/TabTitle';
import { AsyncList } from '@/kit/lists/AsyncList';
import { FilterChips } from '@/kit/lists/FilterChips';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import { useServerEvent } from '@/kit/loading/useServerEvent';
import type { ScreenProps } from '@/kit/routing/screens';
import { getStatusLabel } from '@/kit/values/status';
import { useAuth } from '@/session/session';
import { AiSummaryLink } from '../../summary/AiSummaryLink';
import { reportsIn } from '../answers';
import { ReportCard } from './ReportCard';

/**
 * '' stands for all reports and is turned into undefined for the request; 'ACTIVE' is sent as it
 * is, though it isn't a status that a report can have.
 */
type Status = '' | 'ACTIVE' | ReportStatus;
const STATUSES: readonly Status[] = ['ACTIVE', '', ...Object.values(ReportStatus)];
/**
 * Accepts whatever a link or caller passes: a known value is kept, while undefined, null and
 * unknown text become '', which shows all reports.
 */
const toStatus = (value: string | null = '') => STATUSES.find((status) => status === value) ?? '';

/** The staff see everybody's reports, others their own. It is both a tab and a page above the tabs. */
export default function ReportsListScreen({ navigation, route }: ScreenProps<'ReportsList'>) {
  const { t } = useTranslation('reports');
  const { hasRole } = useAuth();
  const isStaff = hasRole(STAFF);
  const isAdministrator = hasRole(ADMINISTRATION);
  const mayCreate = hasRole(['OWNER', 'RESIDENT', 'BOARD']);

  // The filter to start with, and also the measure for `isNarrowed` below.
  const usual: Status = isStaff ? 'ACTIVE' : '';
  const [status, setStatus] = useState<Status>(usual);
  const [category, setCategory] = useState<ReportCategory | 'ALL'>('ALL');
  // A string and not a boolean, since it doubles as the chip's value and the query's value; ''
  // means no restriction.
  const [urgency, setUrgency] = useState<'' | 'true'>('');
  // Navigating here with a filter applies it, also if the list is open already.
  const { params } = route;
  const [followed, setFollowed] = useState<typeof params>();
  // State is set during rendering, which React allows for a component's own state: it renders
  // again at once, before the children. `setFollowed` is what ends this, as the next pass finds
  // the params equal. Each params object is applied once, so chips chosen afterwards are kept
  // until the next navigation.
  if (params !== followed) {
    setFollowed(params);
    // Tests for the key and not for its value: params without `statusFilter` leave the chip alone,
    // while a `statusFilter` of undefined switches to all reports.
    if (params && 'statusFilter' in params) setStatus(toStatus(params.statusFilter));
  }

  // The list of dependencies has to name everything that the request uses, or a chip would change
  // without a new load. Category and urgency apply to staff alone, who are also the ones that see
  // those chips.
  const load = useAsyncData(
    async () =>
      reportsIn(
        isStaff
          ? await reportAPI.getAll({
              status: status || undefined,
              category: category === 'ALL' ? undefined : category,
              isUrgent: urgency || undefined,
            })
          : await reportAPI.getMyReports(status || undefined),
      ),
    [isStaff, status, category, urgency],
    { initial: [] },
  );
  useServerEvent('alerts:changed', load.follow);
  useServerEvent('reportNewMessage', load.follow);

  // Kept stable for the memoised cards; without `useCallback` they would all render again whenever
  // this screen does.
  const open = useCallback(({ _id }: Report) => navigation.navigate('ReportDetail', { reportId: _id }), [navigation]);
  const create = () => navigation.navigate('CreateReport');
  // Measured against the role's usual filter: for staff 'ACTIVE' counts as not narrowed and '' as
  // narrowed, for others it is the reverse. It picks between "nothing matches" and the invitation
  // to create a first report.
  const isNarrowed = status !== usual || category !== 'ALL' || !!urgency;
  /** The rows are still those of the former filter. */
  const isChanging = load.loading && load.data.length > 0;

  // A change of filter is shown as a refresh, because the rows stay in place. With no rows yet
  // `isChanging` is false, so the first load isn't marked that way.
  return (
    <AsyncList
      load={{ ...load, refreshing: load.refreshing || isChanging }}
      skeleton="cards"
      header={
        <>
          <TabTitle title={t('title')} />
          <FilterChips
            accessibilityLabel={t('list.filterStatus')}
            value={status}
            onChange={setStatus}
            options={STATUSES.map((value) => ({
              value,
              label:
                value === 'ACTIVE' ? t('filters.active') : value ? getStatusLabel('report', value) : t('filters.all'),
            }))}
          />
          {isStaff && (
            <>
              <FilterChips
                accessibilityLabel={t('list.filterCategory')}
                value={category}
                onChange={setCategory}
                options={[
                  { value: 'ALL' as const, label: t('filters.allFem') },
                  ...Object.values(ReportCategory).map((value) => ({ value, label: t(`categoryShort.${value}`) })),
                ]}
              />
              <FilterChips
                accessibilityLabel={t('list.filterUrgent')}
                value={urgency}
                onChange={setUrgency}
                options={[
                  { value: '' as const, label: t('filters.all') },
                  { value: 'true' as const, label: t('filters.onlyUrgent') },
                ]}
              />
            </>
          )}
          {isAdministrator && <AiSummaryLink onPress={() => navigation.navigate('AiSummary', { kind: 'reports' })} />}
        </>
      }
      fab={mayCreate && <FAB accessibilityLabel={t('list.newA11y')} onPress={create} />}
      empty={
        isNarrowed
          ? { icon: 'octagon-alert', title: t('list.emptyFiltered'), message: t('list.emptyFilteredHint') }
          : {
              icon: 'octagon-alert',
              title: t('empty'),
              message: t(mayCreate ? 'list.emptyResident' : 'list.emptyStaff'),
              actionLabel: mayCreate ? t('list.newReport') : undefined,
              onAction: create,
            }
      }
      renderItem={(report) => (
        <View style={isChanging && styles.former}>
          <ReportCard report={report} showsReporter={isStaff} onPress={open} />
        </View>
      )}
    />
  );
}

/**
 * Dims the rows that still belong to the former filter. They can be tapped meanwhile, as just
 * their opacity changes.
 */
const styles = StyleSheet.create({
  former: { opacity: 0.5 },
});

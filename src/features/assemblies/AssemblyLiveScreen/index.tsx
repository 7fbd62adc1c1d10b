/*
 * Puts the live assembly together as one list whose content depends on the chosen tab.
 * useLiveAssembly supplies the data and a change function, usePollSteps feeds its results into
 * that function, and useLeave fills the header from the same data. The tab then selects the rows,
 * what stands in for missing rows, and the buttons at the end. Until the first response arrives,
 * live is undefined, and the hooks and tables below must cope with that.
 */
import { useMemo, useState, type ReactElement } from 'react';
import { StyleSheet, View } from 'react-native';
import { SPACING } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { IconLine } from '@/kit/IconLine';
import { AsyncList } from '@/kit/lists/AsyncList';
import { FilterChips } from '@/kit/lists/FilterChips';
import type { EmptyProps } from '@/kit/loading/states';
import type { ScreenProps } from '@/kit/routing/screens';
import { useAssemblyPermissions } from '../useAssemblyPermissions';
import { usePollSteps } from '../usePollSteps';
import { AttendeeRow } from './AttendeeRow';
import { pollChanged, type Live } from './live';
import { PollRow } from './PollRow';
import { ProxyRow } from './ProxyRow';
import { QuorumGauge } from './QuorumGauge';
import { StatusLine } from './StatusLine';
import { StreamPanel } from './StreamPanel';
import { useLeave } from './useLeave';
import { useLiveAssembly } from './useLiveAssembly';

/**
 * The order is that of the chips. The labels are translation keys, translated in Head, and as
 * const keeps the values literal so that Tab can be derived from them.
 */
const TABS = [
  { value: 'attendance', label: 'live.tabAttendance' },
  { value: 'polls', label: 'live.tabPolls' },
  { value: 'stream', label: 'live.tabStream' },
  { value: 'proxies', label: 'live.tabProxies' },
] as const;
type Tab = (typeof TABS)[number]['value'];

/**
 * Lets attendees, polls and proxies share one list: a row brings its key and draws itself.
 */
interface Row {
  _id: string;
  render: () => ReactElement;
}

/** An assembly in progress: attendance, polls, the video meeting and proxies. */
export default function AssemblyLiveScreen(props: ScreenProps<'AssemblyLive'>) {
  const { navigation, route } = props;
  const { assemblyId } = route.params;
  const { t } = useTranslation('assemblies');
  const { canManage, canDelegate } = useAssemblyPermissions();
  const [tab, setTab] = useState<Tab>('attendance');
  const { load, change } = useLiveAssembly(assemblyId);
  const live = load.data;
  // The poll that a step returns takes the same way as the room's events, so it also survives a
  // reload that is under way at that moment.
  const { run, isBusy } = usePollSteps(assemblyId, { page: 'live', done: (poll) => change(pollChanged(poll)) });
  // Called before the data is there, since hooks must run in the same order in each render. It
  // accepts an undefined live.
  useLeave(props, live);

  // isBusy and run are dependencies because the rows' closures hold them: without isBusy, a poll's
  // button would keep its former state while a step runs.
  const rows = useMemo((): Row[] => {
    if (!live) return [];
    const { attendance, polls, proxies } = live;
    // Holds functions and not arrays, so that just the chosen tab's rows are built. Record<Tab,
    // ...> makes the compiler ask for an entry here, in empty and in buttons when a tab is added.
    const rowsOf: Record<Tab, () => Row[]> = {
      attendance: () => attendance.map((each) => ({ _id: each._id, render: () => <AttendeeRow attendee={each} /> })),
      polls: () =>
        polls.map((poll) => ({
          _id: poll._id,
          render: () => (
            <PollRow
              poll={poll}
              busy={isBusy(poll._id)}
              onPress={() => navigation.navigate('AssemblyPoll', { assemblyId, pollId: poll._id })}
              onStep={(step) => run(step, poll)}
            />
          ),
        })),
      // Without rows, the list falls back to the tab's empty element, which for the stream is the
      // whole panel.
      stream: () => [],
      proxies: () =>
        proxies
          .filter(({ status }) => status === 'APPROVED')
          .map((proxy) => ({ _id: proxy._id, render: () => <ProxyRow proxy={proxy} /> })),
    };
    return rowsOf[tab]();
  }, [live, tab, isBusy, run, navigation, assemblyId]);

  // Takes either the parts of a plain empty state or a finished element, which is how StreamPanel
  // gets in.
  const empty: Record<Tab, EmptyProps | ReactElement> = {
    attendance: { icon: 'users', title: t('live.emptyAttendance') },
    polls: { icon: 'circle-check', title: t('live.emptyPolls') },
    stream: <StreamPanel streamUrl={live?.assembly.streamUrl} />,
    proxies: { icon: 'shield', title: t('live.emptyProxies') },
  };
  // Delegating needs both the person's permission and the assembly's own rule. A missing rules
  // object counts as not allowed, and a missing agenda is handed on as an empty list.
  const buttons: Record<Tab, ReactElement | null> = {
    attendance: null,
    stream: null,
    polls: canManage ? (
      <Button
        title={t('live.newPoll')}
        icon="plus"
        fullWidth
        onPress={() => navigation.navigate('CreatePoll', { assemblyId, agenda: live?.assembly.agenda ?? [] })}
      />
    ) : null,
    proxies: (
      <>
        {canDelegate && !!live?.assembly.rules?.allowProxies && (
          <Button
            title={t('live.delegateVote')}
            fullWidth
            onPress={() => navigation.navigate('AssemblyProxy', { assemblyId })}
          />
        )}
        {canManage && (
          <Button
            title={t('live.manage')}
            variant="outline"
            fullWidth
            onPress={() => navigation.navigate('ManageProxies', { assemblyId })}
          />
        )}
      </>
    ),
  };

  // The header and the buttons wait for live, so that nothing can be pressed that would need data
  // not loaded yet.
  return (
    <AsyncList
      load={load}
      items={rows}
      skeleton="detail"
      errorMessage={t('live.loadError')}
      header={live && <Head live={live} tab={tab} onTab={setTab} />}
      renderItem={(row) => row.render()}
      empty={empty[tab]}
      end={live && <View style={styles.buttons}>{buttons[tab]}</View>}
    />
  );
}

/**
 * The part above the rows. The gauge disappears while no complete quorum is known, and the summary
 * belongs to the attendance tab alone. The list also holds people who are no longer present: with
 * 6 entries of which 5 have isPresent, it tells 5 present and 6 registered.
 */
function Head({ live, tab, onTab }: { live: Live; tab: Tab; onTab: (tab: Tab) => void }) {
  const { t } = useTranslation('assemblies');
  const { assembly, attendance, quorum } = live;
  return (
    <>
      <StatusLine assembly={assembly} />
      {quorum && <QuorumGauge quorum={quorum} />}
      <FilterChips
        accessibilityLabel={t('live.tabsLabel')}
        options={TABS.map(({ value, label }) => ({ value, label: t(label) }))}
        value={tab}
        onChange={onTab}
      />
      {tab === 'attendance' && (
        <IconLine icon="users">
          {t('live.attendanceSummary', {
            present: t('live.present', { count: attendance.filter(({ isPresent }) => isPresent).length }),
            registered: t('live.registered', { count: attendance.length }),
          })}
        </IconLine>
      )}
    </>
  );
}

const styles = StyleSheet.create({ buttons: { gap: SPACING.sm } });

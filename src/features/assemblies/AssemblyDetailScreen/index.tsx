/*
 * Loads an assembly with its polls and proxies and lays out the cards that fit its status and this
 * person's permissions. `loadDetail` decides which lists are fetched, and the conditions in the
 * render decide which cards appear, so the two have to agree. The cards don't change the loaded
 * data: they send their request and call `load.reloadQuietly`, and the page is drawn again from
 * the server's answer. Navigation and the second-call dialog are handled here, through callbacks
 * given to the cards.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { recordOf } from '@/api/refs';
import { SPACING, TEXTS } from '@/config/theme';
import { formatDayTimeLabel, formatFullMoment } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { Badge } from '@/kit/Badge';
import { Button } from '@/kit/Button';
import { Card } from '@/kit/Card';
import { Facts } from '@/kit/Facts';
import { Heading } from '@/kit/Heading';
import { ListRow } from '@/kit/lists/ListRow';
import { RowGroup } from '@/kit/lists/RowGroup';
import { AsyncScreen } from '@/kit/loading/AsyncScreen';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import { useServerEvent } from '@/kit/loading/useServerEvent';
import type { ScreenProps } from '@/kit/routing/screens';
import { getStatusBadge } from '@/kit/values/status';
import { openStream, wordFor } from '../assembly';
import { TypeBadge } from '../TypeBadge';
import { useAssemblyPermissions } from '../useAssemblyPermissions';
import { AgendaCard } from './AgendaCard';
import { isFinal, loadDetail, takesProxies } from './detail';
import { DocumentsCard } from './DocumentsCard';
import { JoinCard } from './JoinCard';
import { ManagerActions } from './ManagerActions';
import { PollsCard } from './PollsCard';
import { ProxiesCard } from './ProxiesCard';
import { RulesCard } from './RulesCard';
import { SecondCallDialog } from './SecondCallDialog';
import { useJoin } from './useJoin';

/** One assembly: what it is about, and what managers and owners can do before, during and after it. */
export default function AssemblyDetailScreen({ navigation, route }: ScreenProps<'AssemblyDetail'>) {
  const { t } = useTranslation('assemblies');
  const { assemblyId } = route.params;
  // Three separate permissions: managing brings the manager's cards, voting the join card and
  // delegating the proxy button. Someone who has more than one sees the parts of each.
  const { canManage, canVote, canDelegate } = useAssemblyPermissions();
  // `canManage` is a dependency because it changes what is fetched: for a DRAFT a manager gets the
  // polls and an owner an empty list. Without it, a change of permission would leave the former
  // person's lists on the page.
  const load = useAsyncData(() => loadDetail(assemblyId, canManage), [assemblyId, canManage], { fresh: true });
  useServerEvent('notification', load.reloadQuietly); // it was convened or has begun, say
  // Kept here and not in `ManagerActions`, which merely asks for the dialog, so the dialog can
  // stay open even if a reload takes those buttons away.
  const [isCallingAgain, setCallingAgain] = useState(false);

  // One destination for three uses: owners after joining, managers running the assembly and anyone
  // viewing the attendance of a completed one.
  const live = () => navigation.navigate('AssemblyLive', { assemblyId });
  // Hooks can't be called inside the render function below, so this runs before the assembly is
  // loaded and its title may still be undefined.
  const join = useJoin(assemblyId, load.data?.assembly.title, live);

  // A missing assembly gets its own message; other failures share the general one.
  return (
    <AsyncScreen load={load} errorTitle={t(load.error?.kind === 'notFound' ? 'detail.notFound' : 'detail.loadError')}>
      {({ assembly, polls, proxies }) => {
        // `rules`, `streamUrl` and `description` may be absent, and what depends on them is then
        // left out.
        const { title, description, type, status, convocation, scheduledDate, streamUrl, rules } = assembly;
        // An empty agenda hides its card, and the same list goes to the screen that creates a
        // poll.
        const agenda = assembly.agenda ?? [];
        // True for COMPLETED and CANCELLED. It removes the manager's steps, the delegation button
        // and the polls, while documents and rules can still be read.
        const isOver = isFinal(assembly);
        // The link needs the second call's id and date, so it appears when the reference holds a
        // whole record. `ManagerActions` tests the raw reference instead, for which an id is
        // enough.
        const secondCall = recordOf(assembly.secondCallAssemblyId);
        // The second call opens with `push`, since it is this same screen with another id: a new
        // copy goes on the stack and going back returns to the first call. Owners see the polls
        // card when there are polls, whereas managers get it even when empty, because that is
        // where they add the first one. The documents card follows the same rule.
        return (
          <>
            <View style={styles.head}>
              <Heading level={1}>{title}</Heading>
              <View style={styles.badges}>
                <Badge {...getStatusBadge('assembly', status)} />
                <TypeBadge type={type} />
              </View>
              {!!description && <Text style={styles.description}>{description}</Text>}
            </View>

            {canVote && status === 'IN_PROGRESS' && <JoinCard busy={join.busy} onJoin={join.run} />}
            {canManage && !isOver && (
              <ManagerActions
                assembly={assembly}
                onChanged={load.reloadQuietly}
                onManage={live}
                onSecondCall={() => setCallingAgain(true)}
              />
            )}
            {secondCall && (
              <RowGroup>
                <ListRow
                  icon="calendar-clock"
                  title={t('detail.viewSecondCall')}
                  subtitle={formatDayTimeLabel(secondCall.scheduledDate)}
                  onPress={() => navigation.push('AssemblyDetail', { assemblyId: secondCall._id })}
                />
              </RowGroup>
            )}

            <Card title={t('detail.generalInfo')}>
              <Facts
                facts={[
                  { label: t('detail.fieldType'), value: wordFor('type', type) },
                  { label: t('detail.fieldConvocation'), value: wordFor('convocation', convocation) },
                  { label: t('detail.fieldDateTime'), value: formatFullMoment(scheduledDate) },
                ]}
              />
              {!!streamUrl && (
                <Button
                  title={t('detail.watchStream')}
                  icon="video"
                  variant="outline"
                  fullWidth
                  onPress={() => openStream(streamUrl)}
                />
              )}
            </Card>
            {canDelegate && !!rules?.allowProxies && !isOver && (
              <Button
                title={t('detail.delegateVote')}
                icon="user-check"
                variant="outline"
                fullWidth
                onPress={() => navigation.navigate('AssemblyProxy', { assemblyId })}
              />
            )}

            {!isOver && (canManage || polls.length > 0) && (
              <PollsCard
                assembly={assembly}
                polls={polls}
                onChanged={load.reloadQuietly}
                onOpen={({ _id }) => navigation.navigate('AssemblyPoll', { assemblyId, pollId: _id })}
                onAdd={() => navigation.navigate('CreatePoll', { assemblyId, agenda })}
              />
            )}
            {canManage && takesProxies(assembly) && (
              <ProxiesCard proxies={proxies} onReview={() => navigation.navigate('ManageProxies', { assemblyId })} />
            )}
            {agenda.length > 0 && <AgendaCard agenda={agenda} />}
            {(canManage || !!assembly.documents?.length) && (
              <DocumentsCard assembly={assembly} onChanged={load.reloadQuietly} />
            )}
            {rules && <RulesCard rules={rules} />}
            {status === 'COMPLETED' && (
              <Button title={t('detail.viewAttendance')} icon="users" variant="outline" fullWidth onPress={live} />
            )}
            {isCallingAgain && (
              <SecondCallDialog
                assembly={assembly}
                onClose={() => setCallingAgain(false)}
                onCreated={load.reloadQuietly}
              />
            )}
          </>
        );
      }}
    </AsyncScreen>
  );
}

/**
 * The badges wrap, so a long status and type move to a second line on a narrow screen.
 */
const styles = StyleSheet.create({
  head: { gap: SPACING.sm },
  badges: { flexDirection: 'row', flexWrap: 'wrap', gap: SPACING.sm },
  description: TEXTS.quiet,
});

/*
 * Joins the poll, the person's votes and the results on one page and keeps them current. `usePoll`
 * loads the poll and its units, `useVotes` holds the ballots apart from that data, and events from
 * the assembly's room decide what is requested again. A new vote refreshes the results only, an
 * opened poll reloads the page, and a closed one is marked as closed at once.
 */
import { StyleSheet, Text, View } from 'react-native';
import { SPACING, TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Heading } from '@/kit/Heading';
import { AsyncScreen } from '@/kit/loading/AsyncScreen';
import { EmptyState } from '@/kit/loading/states';
import { useServerEvent } from '@/kit/loading/useServerEvent';
import { Notice } from '@/kit/Notice';
import type { ScreenProps } from '@/kit/routing/screens';
import { useAssemblyPermissions } from '../useAssemblyPermissions';
import { useAssemblyRoom } from '../useAssemblyRoom';
import { useBreakdown } from './Breakdown';
import { PollCard } from './PollCard';
import { ResultsCard } from './ResultsCard';
import { usePoll } from './usePoll';
import { useVotes } from './useVotes';
import { VotingCard } from './VotingCard';

/** One poll: people vote for each of their units, and see the results. */
export default function AssemblyPollScreen({ navigation, route }: ScreenProps<'AssemblyPoll'>) {
  const { t } = useTranslation('assemblies');
  const { assemblyId, pollId } = route.params;
  const { canManage } = useAssemblyPermissions();
  const { load, answer, askSoon, close } = usePoll(assemblyId, pollId);
  // Empty until the poll is loaded. `haveAll` is false for an empty list, so having no units never
  // counts as having voted for all.
  const units = load.data?.units ?? [];
  const votes = useVotes({
    assemblyId,
    pollId,
    // With two units, the first vote requests nothing and the second requests the results. The
    // vote just confirmed is counted already, because `haveAll` doesn't wait for the next render.
    onCast: () => votes.haveAll(units) && askSoon(),
  });
  const breakdown = useBreakdown(assemblyId, pollId);
  useServerEvent('notification', load.reloadQuietly); // a proxy was approved, say

  // Events carry ids of unknown type, hence the conversion. A missing id becomes "undefined" and
  // doesn't match.
  const isThis = (id: unknown) => String(id) === pollId;
  useAssemblyRoom(assemblyId, {
    reload: load.reloadQuietly,
    hear: {
      'assembly:voteReceived': (sent) => {
        // Votes of others matter to managers, to those who see results already and to those who
        // have voted for all their units. For anyone else the event is ignored.
        if (isThis(sent.pollId) && (canManage || answer?.results || votes.haveAll(units))) askSoon();
      },
      'assembly:pollOpened': ({ poll }) => isThis(poll?._id) && load.reloadQuietly(),
      'assembly:pollClosed': (sent) => isThis(sent.pollId ?? sent._id) && close(sent.closedAt),
    },
  });

  // The breakdown's sheet stands beside `AsyncScreen`, so it doesn't depend on what the loading
  // state renders.
  return (
    <>
      <AsyncScreen load={load} errorTitle={t('poll.loadError')}>
        {({ poll }) => {
          // The request succeeded but the list has no such poll, so this is an empty state with a
          // way back and not a loading error.
          if (!poll) {
            return (
              <EmptyState
                icon="search"
                title={t('poll.notFound')}
                actionLabel={t('common:back')}
                onAction={navigation.goBack}
              />
            );
          }
          const { status, options } = poll;
          // The status decides what is shown: a pending poll has only a placeholder, an open one
          // has ballots or a note that there are no units, and a closed one has no ballots.
          // Results may accompany both of the latter. Just after the closing they can still be
          // marked as partial, until the final ones arrive.
          return (
            <>
              <PollCard poll={poll} />
              {/* A closed poll has no voting cards: whose vote was refused for coming too late reads it here. */}
              {units.map(({ unitId, unitName }) => {
                // While the poll is open the error stands on the ballot itself, so it isn't
                // repeated here.
                const error = status === 'CLOSED' && votes.of(unitId).error;
                return <Notice key={unitId} alert tone="danger" title={error && unitName} text={error} />;
              })}
              {status !== 'PENDING' && answer?.results && (
                <ResultsCard
                  results={answer.results}
                  isFinal={answer.isFinal}
                  onBreakdown={canManage || status === 'CLOSED' ? breakdown.open : undefined}
                />
              )}
              {status === 'PENDING' && <EmptyState icon="circle-minus" title={t('poll.pending')} />}
              {status === 'OPEN' && !units.length && (
                <EmptyState icon="circle-minus" title={t('poll.noVotableUnits')} />
              )}
              {status === 'OPEN' && units.length > 0 && (
                <>
                  <View>
                    <Heading>{t('poll.castVotes')}</Heading>
                    <Text style={styles.hint}>{t('poll.castVotesSubtitle')}</Text>
                  </View>
                  {units.map((unit) => (
                    <VotingCard
                      key={unit.unitId}
                      unit={unit}
                      options={options}
                      vote={votes.of(unit.unitId)}
                      sending={votes.isSending(unit.unitId)}
                      onChoose={(optionId) => votes.choose(unit.unitId, optionId)}
                      onSend={() => votes.send(unit)}
                    />
                  ))}
                </>
              )}
            </>
          );
        }}
      </AsyncScreen>
      {breakdown.sheet}
    </>
  );
}

const styles = StyleSheet.create({
  hint: { ...TEXTS.small, marginTop: SPACING.xs },
});

/*
 * Loads one round by its id and lays it out for reading, from the summary down to the times. The
 * screen owns what its parts share: one player for the voice notes, and one file viewer that both
 * points and incidents reach through openPhoto. viewer comes from the same hook as open and is
 * rendered with the round, at the end of the body.
 */
import { StyleSheet, Text } from 'react-native';
import { patrolAPI } from '@/api/patrol';
import { TEXTS } from '@/config/theme';
import { formatTime } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { Card } from '@/kit/Card';
import { useFileViewer } from '@/kit/files/useFileViewer';
import { AsyncScreen } from '@/kit/loading/AsyncScreen';
import { EmptyState } from '@/kit/loading/states';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import type { ScreenProps } from '@/kit/routing/screens';
import { Section } from '@/kit/SectionHead';
import { usePlayer } from '@/kit/usePlayer';
import { IncidentCard } from '../IncidentCard';
import { stopsOf } from '../round';
import { Photo } from './Photo';
import { StopReview } from './StopReview';
import { SummaryCard } from './SummaryCard';
import { Timeline } from './Timeline';

/** A round to look back on, point by point. */
export default function RoundDetailScreen({ route }: ScreenProps<'RoundDetail'>) {
  const { t } = useTranslation('patrol');
  const { roundId } = route.params;
  // roundId is a dependency, so another id loads another round. An answer without a round becomes
  // null, which the body below shows as not found.
  const load = useAsyncData(async () => (await patrolAPI.getRoundById(roundId)).round ?? null, [roundId], {
    fresh: true,
  });
  const player = usePlayer();
  const { open, viewer } = useFileViewer();
  // void drops what open returns, as the press handlers have no use for it.
  const openPhoto = (url: string, caption: string) => void open({ url }, { caption, isPicture: true });
  return (
    <AsyncScreen load={load} width="form">
      {(round) => {
        if (!round) {
          return <EmptyState icon="search" title={t('detail.notFound')} message={t('detail.notFoundText')} />;
        }
        // The default covers a round that came without the list, so that its length can be read
        // below; it replaces undefined alone, not null.
        const { incidents = [], notes } = round;
        // An incident's photo is captioned with its location, or with its description when the
        // location is missing or empty. The time is formatted here because IncidentCard shows it
        // as given.
        return (
          <>
            <SummaryCard round={round} />
            <Section title={t('detail.controlPoints')}>
              {stopsOf(round).map((stop) => (
                <StopReview key={stop.id} stop={stop} onPhoto={openPhoto} player={player} />
              ))}
            </Section>
            {incidents.length > 0 && (
              <Section title={t('detail.incidentsReported', { n: incidents.length })}>
                {incidents.map((incident) => (
                  <IncidentCard key={incident._id} incident={incident} time={formatTime(incident.reportedAt)}>
                    <Photo
                      url={incident.photoUrl}
                      label={t('detail.viewIncidentPhoto')}
                      onOpen={(url) => openPhoto(url, incident.location || incident.description)}
                    />
                  </IncidentCard>
                ))}
              </Section>
            )}
            {!!notes && (
              <Card title={t('detail.roundNotes')}>
                <Text style={styles.notes}>{notes}</Text>
              </Card>
            )}
            <Timeline round={round} />
            {viewer}
          </>
        );
      }}
    </AsyncScreen>
  );
}

const styles = StyleSheet.create({ notes: TEXTS.plain });

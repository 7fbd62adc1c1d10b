/*
 * Shows a stop and the scan made there, if there is one. Details such as notes, voice note and
 * photo appear only where the scan has them, so a stop that wasn't scanned comes down to its name,
 * its place and an open circle. Photos are opened by the screen through onPhoto, and voice notes
 * play on the player it passes in.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { PointScan } from '@/api/patrol';
import { COLORS, SPACING, TEXTS, TYPOGRAPHY } from '@/config/theme';
import { formatTime } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { Badge } from '@/kit/Badge';
import { Button } from '@/kit/Button';
import { Card } from '@/kit/Card';
import { Icon } from '@/kit/Icon';
import { IconLine } from '@/kit/IconLine';
import type { usePlayer } from '@/kit/usePlayer';
import { mediaUrl } from '@/kit/values/media';
import type { Stop } from '../round';
import { Photo } from './Photo';

/** The server's time is more reliable than the phone's, but for a scan that was sent late it is the time of arrival. */
const timeOf = ({ syncedLate, scannedAt, serverTimestamp }: PointScan) =>
  (syncedLate && scannedAt) || serverTimestamp || scannedAt;

interface Props {
  stop: Stop;
  /**
   * The caption is the stop's name, so the opened picture still tells where it was taken.
   */
  onPhoto: (url: string, caption: string) => void;
  /** Shared by all points, so that only one voice note is heard. */
  player: ReturnType<typeof usePlayer>;
}

/** A point of the round, and what the guard recorded there. */
export function StopReview({ stop: { name, point, scan }, onPhoto, player }: Props) {
  const { t } = useTranslation('patrol');
  // A scan made at 22:10 that arrived at 23:40 shows 22:10 and the delay line if syncedLate is
  // set. Without syncedLate the server's time is shown, and scannedAt fills in when that is
  // missing.
  return (
    <Card gap={SPACING.sm}>
      <View style={styles.row}>
        <Icon name={scan ? 'circle-check' : 'circle'} size={24} color={scan ? COLORS.success : COLORS.textTertiary} />
        <View style={styles.texts}>
          <View style={styles.head}>
            <Text style={styles.name}>{name}</Text>
            {scan?.status === 'NOVEDAD' && <Badge size="small" variant="warning" text={t('detail.novedadBadge')} />}
          </View>
          <IconLine icon="map-pin">{point?.location}</IconLine>
          {scan && <Text style={styles.time}>{t('detail.scannedAt', { time: formatTime(timeOf(scan)) })}</Text>}
          {scan?.syncedLate && <Text style={styles.late}>{t('detail.delay')}</Text>}
          {!!scan?.notes && <Text style={styles.notes}>{scan.notes}</Text>}
          <VoiceNote url={mediaUrl(scan?.audioUrl)} player={player} />
          <Photo url={scan?.photoUrl} label={t('detail.viewPhoto', { name })} onOpen={(url) => onPhoto(url, name)} />
        </View>
      </View>
    </Card>
  );
}

function VoiceNote({ url, player }: { url: string | null } & Pick<Props, 'player'>) {
  // This hook has to stay above the return for a missing url, as React needs the same hooks in
  // each render.
  const { t } = useTranslation('patrol');
  if (!url) return null;
  // The player is shared, so the url tells whose note is being heard: that button offers to stop,
  // the others to play. It works because play gets the very url that is compared here.
  const playing = player.playing === url;
  return (
    <Button
      title={t(playing ? 'scan.stopAudio' : 'scan.playAudio')}
      icon={playing ? 'square' : 'play'}
      variant="secondary"
      size="small"
      onPress={() => (playing ? player.stop() : player.play(url))}
      style={styles.sound}
    />
  );
}

/**
 * In texts, flex lets long notes wrap beside the icon; alignSelf keeps the sound button from
 * stretching across the column.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: SPACING.md },
  texts: { flex: 1, gap: SPACING.xs },
  head: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: SPACING.sm },
  name: TEXTS.strong,
  time: { ...TYPOGRAPHY.bodySm, color: COLORS.success },
  late: { ...TYPOGRAPHY.bodySm, color: COLORS.warning },
  notes: { ...TYPOGRAPHY.bodySm, color: COLORS.text, fontStyle: 'italic' },
  sound: { alignSelf: 'flex-start' },
});

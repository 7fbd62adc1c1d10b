/*
 * Sums up an assembly in one line: its type and convocation on the left, its state on the right.
 * During an assembly in progress the right side follows the socket's connection, and for any other
 * status it is an ordinary badge. So two sources feed the line: the assembly passed in, and the
 * session's socket.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { Assembly } from '@/api/assembly';
import { COLORS, FONTS, RADIUS, SPACING, TEXTS, TYPOGRAPHY } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Badge } from '@/kit/Badge';
import { getStatusBadge } from '@/kit/values/status';
import { useSocket } from '@/session/socket';
import { wordFor } from '../assembly';

/** The kind of assembly, its status and, while it is in progress, whether live updates arrive. */
export function StatusLine({ assembly }: { assembly: Assembly }) {
  const { t } = useTranslation('assemblies');
  const { isConnected } = useSocket();
  const { type, convocation, status } = assembly;
  // Colours both the dot and the text. A lost connection is a warning and not an error, as the
  // text beside it says that the app is reconnecting.
  const color = isConnected ? COLORS.success : COLORS.warning;
  // The connection is told in words too, in a polite live region, so that Android's screen reader
  // announces a change without interrupting what it is reading.
  return (
    <View style={styles.row}>
      <Text style={styles.kind}>
        {t('live.headerSubtitle', { type: wordFor('type', type), convocation: wordFor('convocation', convocation) })}
      </Text>
      {status === 'IN_PROGRESS' ? (
        <View style={styles.live}>
          <View style={[styles.dot, { backgroundColor: color }]} />
          <Text accessibilityLiveRegion="polite" style={[styles.liveText, { color }]}>
            {t(isConnected ? 'live.connected' : 'live.reconnecting')}
          </Text>
        </View>
      ) : (
        <Badge size="small" {...getStatusBadge('assembly', status)} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: SPACING.sm,
  },
  kind: TEXTS.small,
  live: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  dot: { width: 8, height: 8, borderRadius: RADIUS.full },
  liveText: { ...TYPOGRAPHY.bodySm, fontFamily: FONTS.semiBold },
});

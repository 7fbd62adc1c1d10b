/*
 * Shows one point of a patrol round in one of three states. A scan in the round marks it as
 * visited, a scan still held on the device marks it as waiting, and otherwise it is still to come.
 * Icon, text style, time or badge, and the spoken label all follow from `scan` and `waits`, so
 * they cannot contradict each other.
 */
import { StyleSheet, Text, View } from 'react-native';
import { COLORS, FONTS, SPACING, TEXTS, TYPOGRAPHY } from '@/config/theme';
import { formatTime } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { Badge } from '@/kit/Badge';
import { Card } from '@/kit/Card';
import { Icon } from '@/kit/Icon';
import { IconLine } from '@/kit/IconLine';
import { letterRoom, wordRoom } from '@/kit/layout/letters';
import type { Stop } from '../round';

interface Props {
  stop: Stop;
  /** The point's scan is kept on the device and not sent yet. */
  isPending: boolean;
}

/** A point of the round under way: visited, waiting to be sent, or still to come. */
export function StopCard({ stop: { name, point, scan }, isPending }: Props) {
  const { t } = useTranslation('patrol');
  // Stays `undefined` without a scan; the places that use it are reached only when there is one.
  const time = scan && formatTime(scan.scannedAt);
  // A scan in the round wins over the device's flag. If both are there, the point counts as
  // visited and shows no warning badge.
  const waits = !scan && isPending;
  // Puts into words what sighted users get from icon, color and strike-through; it becomes part of
  // the card's label after the point's name.
  const state = scan
    ? t('active.pointScannedA11y', { time })
    : t(waits ? 'active.pendingSend' : 'active.pointPendingA11y');
  return (
    <Card gap={SPACING.xs} accessibilityLabel={`${name}, ${state}`} style={!!scan && styles.done}>
      <View style={styles.row}>
        {scan ? (
          <Icon name="circle-check" size={24} color={COLORS.success} />
        ) : (
          <Icon name={waits ? 'cloud-off' : 'circle'} size={24} color={waits ? COLORS.warning : COLORS.textSecondary} />
        )}
        <View style={styles.stop}>
          <View style={[styles.texts, { flexBasis: Math.max(letterRoom(100), wordRoom(name, styles.name.fontSize)) }]}>
            <Text style={[styles.name, !!scan && styles.struck]}>{name}</Text>
            <IconLine icon="map-pin">{point?.location}</IconLine>
          </View>
          {scan && <Text style={styles.time}>{time}</Text>}
          {waits && <Badge size="small" variant="warning" text={t('active.pendingSend')} />}
        </View>
      </View>
    </Card>
  );
}

/**
 * `stop` wraps, so the time or the badge moves below the name when both do not fit side by side.
 * The `flexBasis` of `texts` is set inline because it depends on the name.
 */
const styles = StyleSheet.create({
  done: { opacity: 0.8 },
  row: { flexDirection: 'row', alignItems: 'center', gap: SPACING.md },
  stop: {
    flex: 1,
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    columnGap: SPACING.md,
    rowGap: SPACING.xs,
  },
  // Without `flexShrink`, for the reason that `CardHead` gives.
  texts: { flexGrow: 1, maxWidth: '100%', gap: SPACING.xs },
  name: TEXTS.strong,
  struck: { color: COLORS.textSecondary, textDecorationLine: 'line-through' },
  time: { ...TYPOGRAPHY.bodySm, fontFamily: FONTS.semiBold, color: COLORS.success },
});

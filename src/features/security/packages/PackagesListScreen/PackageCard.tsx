/*
 * Draws one parcel as a pressable card for the list. It loads and stores nothing: the parcel, the
 * choice to name its addressee and the press handler come from the list screen. Optional parts
 * such as the description, the delivery time and the addressee are left out when they have no
 * content.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { Package } from '@/api/packages';
import { fullNameOf } from '@/api/refs';
import { COLORS, SPACING, TEXTS } from '@/config/theme';
import { formatMoment } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { Badge } from '@/kit/Badge';
import { Card } from '@/kit/Card';
import { CardHead } from '@/kit/CardHead';
import { IconLine } from '@/kit/IconLine';
import { IconTile } from '@/kit/IconTile';
import { lineLimit } from '@/kit/layout/letters';
import { getStatusBadge } from '@/kit/values/status';
import { formatUnit } from '@/kit/values/units';

interface Props {
  parcel: Package;
  /** Names whom it is addressed to, for those who hand it over. */
  withRecipient: boolean;
  onPress: () => void;
}

/**
 * The delivery line needs both the status and a date, so a delivered parcel without `deliveredAt`
 * still gets its badge but no line with an empty date.
 */
export function PackageCard({ parcel, withRecipient, onPress }: Props) {
  const { t } = useTranslation('packages');
  const { senderName, description, receivedAt, deliveredAt, status } = parcel;
  // This is `false` when the addressee is not wanted and falsy when there is no name to show. The
  // `!!recipient` below treats both alike and drops the whole block, so that no dividing line
  // stands above nothing.
  const recipient = withRecipient && fullNameOf(parcel.recipientId);
  return (
    <Card variant="interactive" gap={SPACING.sm} onPress={onPress}>
      <View style={styles.head}>
        <IconTile givesWay icon="package" size={44} round />
        <CardHead title={senderName} subtitle={formatUnit(parcel.unitId) || t('common.na')}>
          <Badge {...getStatusBadge('package', status)} size="small" />
        </CardHead>
      </View>
      {!!description && (
        <Text numberOfLines={lineLimit(2)} style={styles.text}>
          {description}
        </Text>
      )}
      <IconLine icon="clock">{t('list.received', { date: formatMoment(receivedAt) })}</IconLine>
      {status === 'DELIVERED' && !!deliveredAt && (
        <IconLine icon="circle-check" tone="success">
          {t('list.delivered', { date: formatMoment(deliveredAt) })}
        </IconLine>
      )}
      {!!recipient && (
        <View style={styles.recipient}>
          <Text style={styles.text}>
            {t('list.recipientLabel')} <Text style={styles.name}>{recipient}</Text>
          </Text>
        </View>
      )}
    </Card>
  );
}

/**
 * `name` sets just the color, as its text is nested in one with the `text` style and inherits the
 * size from there.
 */
const styles = StyleSheet.create({
  head: { flexDirection: 'row', gap: SPACING.md },
  text: TEXTS.small,
  recipient: { paddingTop: SPACING.sm, borderTopWidth: 1, borderTopColor: COLORS.borderLight },
  name: { color: COLORS.text },
});

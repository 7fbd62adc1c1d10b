/*
 * Draws one protocol of the list as a card that is pressed as a whole. The category gives the
 * icon, the colour and the badge, and an emergency also gets a border and a larger tile. The press
 * hands the protocol back to the list, which decides where it leads, so the card knows nothing of
 * roles.
 */
import { memo } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { ProtocolCategory } from '@/api/enums';
import type { Protocol } from '@/api/protocols';
import { COLORS, SPACING, TEXTS, TYPOGRAPHY } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Badge } from '@/kit/Badge';
import { Card } from '@/kit/Card';
import { Chevron } from '@/kit/Icon';
import { IconTile } from '@/kit/IconTile';
import { lineLimit } from '@/kit/layout/letters';
import { statusBadgeProps } from '@/kit/values/status';
import { categoryMeta } from '../categories';

interface Props {
  protocol: Protocol;
  /**
   * Has to stay the same function between renders, or memo is of no use; the list keeps it with
   * useCallback.
   */
  onPress: (protocol: Protocol) => void;
}

/** Protocols for emergencies stand out: somebody looks for them in a hurry. */
export const ProtocolCard = memo(function ProtocolCard({ protocol, onPress }: Props) {
  const { t } = useTranslation('protocols');
  const { name, description, category, isActive } = protocol;
  const meta = categoryMeta(category);
  const isEmergency = category === ProtocolCategory.EMERGENCY;
  // Empty for an active protocol, so that filter(Boolean) drops it from the label, as it does a
  // missing description: "Fuga de gas, Diario".
  const inactive = isActive ? '' : t('list.badgeInactive');
  // The label replaces what a screen reader would gather from the parts, and holds the whole
  // description even where the screen cuts it off.
  return (
    <Card
      variant="interactive"
      gap={SPACING.md}
      onPress={() => onPress(protocol)}
      accessibilityLabel={[name, description, meta.label, inactive].filter(Boolean).join(', ')}
      style={[styles.card, isEmergency && styles.emergency]}
    >
      <IconTile givesWay icon={meta.icon} color={meta.color} size={isEmergency ? 56 : 48} />
      <View style={styles.texts}>
        <Text style={styles.name}>{name}</Text>
        {!!description && (
          <Text numberOfLines={lineLimit(2)} style={styles.description}>
            {description}
          </Text>
        )}
        <View style={styles.badges}>
          <Badge {...statusBadgeProps(meta)} size="small" />
          <Badge text={inactive} variant="warning" size="small" />
        </View>
      </View>
      <Chevron />
    </Card>
  );
});

/**
 * In `name`, the size comes after the spread because it has to win over that of h4.
 */
const styles = StyleSheet.create({
  card: { flexDirection: 'row', alignItems: 'center' },
  emergency: { borderWidth: 1.5, borderColor: COLORS.danger },
  texts: { flex: 1, gap: SPACING.xs },
  name: { ...TYPOGRAPHY.h4, fontSize: 16, color: COLORS.text },
  description: TEXTS.small,
  badges: { flexDirection: 'row', flexWrap: 'wrap', gap: SPACING.sm, marginTop: SPACING.xs },
});

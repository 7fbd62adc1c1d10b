/*
 * Shows the area's description and usage rules as text, with its limits as small badges below. The
 * texts decide whether there is a card at all: an area with a capacity but no text shows nothing.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { Space } from '@/api/spaces';
import { SPACING, TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Badge } from '@/kit/Badge';
import { Card } from '@/kit/Card';

/** What the area asks of those who book it. */
export function SpaceRules({ space }: { space: Partial<Space> }) {
  const { t } = useTranslation('reservations');
  const { description, usageRules, capacity, requiresApproval, cancellationCutoffHours } = space;
  const texts = [description, usageRules].filter(Boolean);
  if (!texts.length) return null;
  // Limits that don't apply become `false` or undefined and are filtered out. Capacity 20, no
  // approval and a cutoff of 0 hours leave one badge; the `!!` keeps such a 0 from counting as a
  // limit.
  const chips = [
    !!capacity && t('detail.capacity', { n: capacity }),
    requiresApproval && t('detail.requiresApproval'),
    !!cancellationCutoffHours && t('detail.cancellationCutoff', { h: cancellationCutoffHours }),
  ].filter((chip) => typeof chip === 'string');
  return (
    <Card title={t('detail.rulesTitle')}>
      {texts.map((text, at) => (
        <Text key={at} selectable style={styles.text}>
          {text}
        </Text>
      ))}
      {chips.length > 0 && (
        <View style={styles.chips}>
          {chips.map((chip) => (
            <Badge key={chip} size="small" text={chip} />
          ))}
        </View>
      )}
    </Card>
  );
}

const styles = StyleSheet.create({
  text: TEXTS.plain,
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: SPACING.sm },
});

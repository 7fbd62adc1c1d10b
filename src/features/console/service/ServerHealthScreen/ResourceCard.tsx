/*
 * Draws one resource as a card: icon, label, value and state in a row, then a bar and a line of
 * detail where there are any. Everything shown is worked out beforehand; the card only looks up
 * the colours and the translated name of the state.
 */
import { StyleSheet, Text, View } from 'react-native';
import { SPACING, TEXTS, TYPOGRAPHY } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Badge } from '@/kit/Badge';
import { Card } from '@/kit/Card';
import { IconTile } from '@/kit/IconTile';
import { ProgressBar } from '@/kit/ProgressBar';
import { LOOKS, type Resource } from './health';

/** One resource of the server, and how much of it is in use. */
export function ResourceCard({ resource }: { resource: Resource }) {
  const { t } = useTranslation('superadmin');
  // A percentage of 0 still gets its bar, as only undefined leaves it out; an empty detail is left
  // out too.
  const { icon, label, state, value, percent, detail } = resource;
  // The colour follows the state, not the percentage.
  const { tone, color } = LOOKS[state];
  const status = t(`health.status.${state}`);
  return (
    <Card gap={SPACING.md} accessibilityLabel={t('health.statusA11y', { label, value, status })} style={styles.card}>
      <View style={styles.row}>
        <IconTile icon={icon} color={color} size={40} />
        <Text style={styles.label}>{label}</Text>
        <View style={styles.end}>
          <Text style={[styles.value, { color }]}>{value}</Text>
          <Badge size="small" variant={tone} text={status} />
        </View>
      </View>
      {percent !== undefined && <ProgressBar value={percent} color={color} label={label} />}
      {!!detail && <Text style={styles.detail}>{detail}</Text>}
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { flexGrow: 1 },
  row: { flexDirection: 'row', alignItems: 'center', gap: SPACING.md },
  label: { ...TEXTS.plain, flex: 1 },
  end: { alignItems: 'flex-end', gap: SPACING.xs },
  value: TYPOGRAPHY.h4,
  detail: TEXTS.small,
});

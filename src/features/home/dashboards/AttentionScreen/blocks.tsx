/*
 * Supplies the cards that the attention screen places in its calendar and report blocks, and the
 * plain card for a block with no entries. The cards only display and report a press; loading and
 * navigation stay with the screen. Each pressable card composes a spoken label of its own, because
 * that label replaces the separate texts for screen readers.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { CalendarItem } from '@/api/calendar';
import type { Report } from '@/api/report';
import { COLORS, FONTS, SPACING, TEXTS, TYPOGRAPHY } from '@/config/theme';
import { formatRelative } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { Badge } from '@/kit/Badge';
import { Card } from '@/kit/Card';
import { IconLine } from '@/kit/IconLine';
import { lineLimit } from '@/kit/layout/letters';
import { getStatusMeta } from '@/kit/values/status';

export const NothingHere = ({ text }: { text: string }) => (
  <Card style={styles.card}>
    <Text style={styles.details}>{text}</Text>
  </Card>
);

/**
 * Leaves out undefined, false and empty parts, so no stray commas are read: ('Water', false,
 * 'Open') becomes "Water, Open".
 */
const spoken = (...parts: (string | undefined | false)[]) => parts.filter(Boolean).join(', ');

export function CalendarCard({ item, onPress }: { item: CalendarItem; onPress: () => void }) {
  const { title, time, description } = item;
  // The label holds title and time but not the description. `!!` turns an empty description into
  // false, since React Native does not accept a bare string outside a `Text`.
  return (
    <Card variant="interactive" onPress={onPress} accessibilityLabel={spoken(title, time)} style={styles.card}>
      <Text numberOfLines={lineLimit(2)} style={styles.title}>
        {title}
      </Text>
      <IconLine icon="clock">{time}</IconLine>
      {!!description && (
        <Text numberOfLines={lineLimit(2)} style={styles.details}>
          {description}
        </Text>
      )}
    </Card>
  );
}

export function ReportCard({ report, onPress }: { report: Report; onPress: () => void }) {
  const { t } = useTranslation('adminUsers');
  // One lookup gives both the wording and the colour, which is used for the left edge and for the
  // status text.
  const status = getStatusMeta('report', report.status);
  const category = getStatusMeta('reportCategory', report.category).label;
  // Either falsy or the translated word, so the same value decides whether the badge appears,
  // fills it, and joins the spoken label.
  const urgent = report.isUrgent && t('dashboard.attention.urgent');
  const age = formatRelative(report.createdAt);
  return (
    <Card
      variant="interactive"
      onPress={onPress}
      accessibilityLabel={spoken(category, urgent, status.label, age, report.description)}
      style={[styles.card, styles.edged, { borderLeftColor: status.color }]}
    >
      <View style={styles.row}>
        <Text numberOfLines={lineLimit(1)} style={[styles.title, styles.category]}>
          {category}
        </Text>
        {urgent && <Badge text={urgent} variant="danger" size="small" />}
      </View>
      <Text numberOfLines={lineLimit(2)} style={styles.description}>
        {report.description}
      </Text>
      <View style={[styles.row, styles.apart]}>
        <Text style={[styles.status, { color: status.color }]}>{status.label}</Text>
        <Text style={styles.details}>{age}</Text>
      </View>
    </Card>
  );
}

/**
 * `edged` sets only the width of the border; its colour depends on the report and is added inline.
 */
const styles = StyleSheet.create({
  card: { gap: SPACING.xs, padding: SPACING.md },
  edged: { borderLeftWidth: 3 },
  row: { flexDirection: 'row', alignItems: 'center', gap: SPACING.xs },
  apart: { justifyContent: 'space-between' },
  title: { ...TYPOGRAPHY.body, fontFamily: FONTS.medium, color: COLORS.text },
  category: { flex: 1 },
  description: { ...TYPOGRAPHY.bodySm, color: COLORS.text },
  details: TEXTS.small,
  status: { fontFamily: FONTS.semiBold, fontSize: 13 },
});

/*
 * Shows one incident as a card that unfolds in place. The entry comes in as a prop, and the only
 * state is whether the card is open, which decides the lines of text, the full date, the arrow and
 * the hint for screen readers. Lines without a value are left out.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import type { IncidentLogEntry } from '@/api/incidentLog';
import { fullNameOf } from '@/api/refs';
import { COLORS, SPACING, TEXTS } from '@/config/theme';
import { formatDayTimeLabel, formatTime } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { Badge } from '@/kit/Badge';
import { Card } from '@/kit/Card';
import { Icon } from '@/kit/Icon';
import { IconLine } from '@/kit/IconLine';
import { lineLimit } from '@/kit/layout/letters';
import { getStatusMeta, statusBadgeProps } from '@/kit/values/status';
import { formatUnit } from '@/kit/values/units';

/**
 * A unit without a label becomes a dash, so it keeps its place when the units are joined: three
 * units of which the second has no label read "A, —, C".
 */
const shortUnit = (unit: Parameters<typeof formatUnit>[0]) => formatUnit(unit, 'short') || '—';

/** An entry of the log; a press shows all of it. */
export function IncidentCard({ entry }: { entry: IncidentLogEntry }) {
  const { t } = useTranslation('adminUsers');
  // Kept in each card, so several can be open at once.
  const [open, setOpen] = useState(false);
  // The default stands in for a missing list, so `length` and `map` below need no check.
  const { description, occurredAt, affectedUnits = [], responsibleUnit } = entry;
  const category = getStatusMeta('reportCategory', entry.category);
  // The hour alone is enough on a closed card, because the list puts the cards under a heading for
  // their day; an open card adds the day as well.
  const time = formatTime(occurredAt);
  const guard = fullNameOf(entry.guardId);
  return (
    <Card
      variant="interactive"
      gap={SPACING.sm}
      onPress={() => setOpen(!open)}
      expanded={open}
      accessibilityLabel={`${category.label}, ${time}. ${description}`}
      accessibilityHint={t(open ? 'incidents.collapseHint' : 'incidents.expandHint')}
    >
      <View style={styles.head}>
        <View style={styles.row}>
          <Icon name={category.icon ?? 'circle-question-mark'} color={category.color} />
          <Badge {...statusBadgeProps(category)} size="small" />
        </View>
        <View style={[styles.row, styles.end]}>
          <Icon name="clock" size={16} color={COLORS.textSecondary} />
          <Text style={styles.time}>{time}</Text>
          <Icon name={open ? 'chevron-up' : 'chevron-down'} color={COLORS.textSecondary} />
        </View>
      </View>
      <Text numberOfLines={open ? undefined : lineLimit(2)} style={styles.text}>
        {description}
      </Text>
      {open && <IconLine icon="clock">{t('incidents.occurredAt', { date: formatDayTimeLabel(occurredAt) })}</IconLine>}
      {!!guard && <IconLine icon="user">{t('incidents.guard', { name: guard })}</IconLine>}
      {affectedUnits.length > 0 && (
        <IconLine icon="map-pin" lines={open ? 0 : 1}>
          {t('incidents.affected', { units: affectedUnits.map(shortUnit).join(', ') })}
        </IconLine>
      )}
      {!!responsibleUnit && (
        <IconLine icon="triangle-alert" tone="warning">
          {t('incidents.responsible', { unit: shortUnit(responsibleUnit) })}
        </IconLine>
      )}
    </Card>
  );
}

/**
 * The automatic margin of `end` takes up the free space before the time and the arrow, which holds
 * them at the right edge, also after they have wrapped.
 */
const styles = StyleSheet.create({
  // With large letters, the time wraps to a line of its own.
  head: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: SPACING.sm },
  row: { flexDirection: 'row', alignItems: 'center', gap: SPACING.sm },
  end: { marginLeft: 'auto' },
  time: TEXTS.small,
  text: TEXTS.plain,
});

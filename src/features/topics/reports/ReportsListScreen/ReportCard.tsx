/*
 * Draws one report as a tappable row of the list: category and status, age, a shortened
 * description, and a last line with the reporter and small signs for urgency, files and messages.
 * The signs are built once as data and used twice, for the icons on screen and for the sentence
 * that a screen reader speaks. That keeps the two in step when a sign is added.
 */
import { memo } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { fullNameOf } from '@/api/refs';
import type { Report } from '@/api/report';
import { COLORS, SPACING, TEXTS } from '@/config/theme';
import { formatRelative } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { Badge } from '@/kit/Badge';
import { BadgeLine } from '@/kit/BadgeLine';
import { Card } from '@/kit/Card';
import { Icon, type IconName } from '@/kit/Icon';
import { lineLimit } from '@/kit/layout/letters';
import { getStatusBadge, getStatusMeta } from '@/kit/values/status';
import { formatUnit } from '@/kit/values/units';

interface Props {
  report: Report;
  /** For staff, who see everybody's reports. */
  showsReporter: boolean;
  /**
   * Gets the report itself, so that the list can pass one function for all its rows.
   */
  onPress: (report: Report) => void;
}

/**
 * `memo` skips a row whose props are unchanged. That depends on a stable `onPress`; an inline
 * function in the list would render each row again every time.
 */
export const ReportCard = memo(function ReportCard({ report, showsReporter, onPress }: Props) {
  const { t } = useTranslation('reports');
  const { description, createdAt, isUrgent, media = [], messages = [] } = report;
  const category = getStatusMeta('reportCategory', report.category);
  const status = getStatusBadge('report', report.status);
  const name = showsReporter && fullNameOf(report.reporterId);
  // Without a name the whole text is '', even if the unit is known, so the unit never stands
  // alone. With a name but no unit, the name stands without a separator.
  const reporter = name ? [name, formatUnit(report.unitId)].filter(Boolean).join(' · ') : '';
  // A sign that doesn't apply is exactly false, which the filter below tests for; hence the `!!`
  // on the optional `isUrgent`. Urgency has no count, so just its icon is drawn.
  const signs: (Sign | false)[] = [
    !!isUrgent && { icon: 'triangle-alert', color: COLORS.danger, spoken: t('list.urgentA11y') },
    media.length > 0 && {
      icon: 'paperclip',
      count: media.length,
      spoken: t('list.attachmentsA11y', { count: media.length }),
    },
    messages.length > 0 && {
      icon: 'message-square',
      count: messages.length,
      spoken: t('list.messagesA11y', { count: messages.length }),
    },
  ];
  const shown = signs.filter((sign) => sign !== false);
  // Replaces what would be read from the parts of the card: a bare "2" beside a paperclip says
  // little, the spoken text names what is counted. Empty parts are filtered out before joining.
  const spoken = [category.label, status.text, description, reporter, ...shown.map((sign) => sign.spoken)];
  return (
    <Card
      variant="interactive"
      gap={SPACING.sm}
      onPress={() => onPress(report)}
      accessibilityLabel={spoken.filter(Boolean).join(', ')}
      style={[styles.card, { borderLeftColor: category.color }]}
    >
      <BadgeLine end={<Text style={styles.time}>{formatRelative(createdAt)}</Text>}>
        <Icon name={category.icon ?? 'circle-question-mark'} size={18} color={category.color} />
        <Badge
          text={t(`categoryBadge.${report.category}`, { defaultValue: category.label })}
          variant={category.variant}
          size="small"
        />
        <Badge {...status} size="small" />
      </BadgeLine>
      <Text numberOfLines={lineLimit(2)} style={styles.text}>
        {description}
      </Text>
      {(!!reporter || shown.length > 0) && (
        <View style={styles.line}>
          <Text style={[styles.detail, styles.reporter]}>{reporter}</Text>
          {shown.map(({ icon, color = COLORS.textSecondary, count }) => (
            <View key={icon} style={styles.sign}>
              <Icon name={icon} size={16} color={color} />
              {!!count && <Text style={styles.detail}>{count}</Text>}
            </View>
          ))}
        </View>
      )}
    </Card>
  );
});

/**
 * `icon` also serves as the React key in the row, so two signs of one card mustn't share an icon.
 */
interface Sign {
  icon: IconName;
  color?: string;
  count?: number;
  spoken: string;
}

/**
 * The reporter's text takes the free width and pushes the signs to the end of the line. It is
 * rendered even when empty, so the signs keep their place on cards without a reporter.
 */
const styles = StyleSheet.create({
  card: { borderLeftWidth: 3 },
  line: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: SPACING.sm },
  text: TEXTS.plain,
  time: TEXTS.tiny,
  detail: TEXTS.small,
  reporter: { flex: 1 },
  sign: { flexDirection: 'row', alignItems: 'center', gap: SPACING.xs },
});

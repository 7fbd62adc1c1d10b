/*
 * Draws the card at the head of a protocol's page: how its category looks, its name, whether it is
 * active, the description, the version and the number of steps. It only reads the protocol it is
 * given, so it changes when the page puts a new one into its loaded data. One lookup of the
 * category serves both the icon tile and the first badge.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { Protocol } from '@/api/protocols';
import { SPACING, TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Badge } from '@/kit/Badge';
import { Card } from '@/kit/Card';
import { Heading } from '@/kit/Heading';
import { IconTile } from '@/kit/IconTile';
import { statusBadgeProps } from '@/kit/values/status';
import { categoryMeta } from '../categories';

/**
 * The page shows its error state for a missing protocol before it gets here, so this one can count
 * on a record.
 */
export function Summary({ protocol }: { protocol: Protocol }) {
  const { t } = useTranslation('protocols');
  const { name, category, isActive, description, version, steps = [] } = protocol;
  const meta = categoryMeta(category);
  return (
    <Card variant="elevated" gap={SPACING.md}>
      <View style={styles.head}>
        <IconTile icon={meta.icon} color={meta.color} size={56} />
        <View style={styles.texts}>
          <Heading>{name}</Heading>
          <View style={styles.line}>
            <Badge {...statusBadgeProps(meta)} size="small" />
            <Badge
              text={t(isActive ? 'detail.badgeActive' : 'detail.badgeInactive')}
              variant={isActive ? 'success' : 'warning'}
              size="small"
            />
          </View>
        </View>
      </View>
      {!!description && (
        <Text selectable style={styles.description}>
          {description}
        </Text>
      )}
      <View style={[styles.line, styles.figures]}>
        <Text style={styles.detail}>{t('detail.version', { version })}</Text>
        <Text style={styles.detail}>{t('detail.steps', { count: steps.length })}</Text>
      </View>
    </Card>
  );
}

/**
 * In the row of figures, `figures` comes after `line` and widens only the gap between columns;
 * rows that wrap keep the smaller gap.
 */
const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', gap: SPACING.md },
  texts: { flex: 1, gap: SPACING.sm },
  line: { flexDirection: 'row', flexWrap: 'wrap', gap: SPACING.sm },
  figures: { columnGap: SPACING.lg },
  description: TEXTS.plain,
  detail: TEXTS.small,
});

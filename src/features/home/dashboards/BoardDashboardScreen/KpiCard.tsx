/*
 * Draws one dashboard figure as a card whose tone decides its colour, its status badge and part of
 * what a screen reader hears. One colour, looked up from the tone, goes to the top border, the
 * icon, the value and the badge alike. The title arrives as a text key and is translated here,
 * while `lines` come ready to show. With `opens`, the whole card can be pressed and shows a
 * chevron; without it, there is no press handler.
 */
import { StyleSheet, Text, View } from 'react-native';
import { withAlpha } from '@/config/color';
import { COLORS, FONTS, RADIUS, SPACING, TEXTS, TYPOGRAPHY } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Card } from '@/kit/Card';
import { Icon, type IconName } from '@/kit/Icon';
import { IconTile } from '@/kit/IconTile';
import { lineLimit } from '@/kit/layout/letters';
import { openRoute, type Navigation } from '@/kit/routing/openRoute';
import type { Kpi, Tone } from './kpis';

/**
 * Typed over every `Tone`, so a new tone does not compile until it has a colour here.
 */
const COLOR_OF: Record<Tone, string> = {
  ok: COLORS.success,
  warn: COLORS.warning,
  danger: COLORS.danger,
  neutral: COLORS.accent,
};
/**
 * Neutral figures get no badge, so they have no sign; the tone must be checked before looking one
 * up.
 */
const SIGN: Record<Exclude<Tone, 'neutral'>, IconName> = {
  ok: 'circle-check',
  warn: 'triangle-alert',
  danger: 'circle-x',
};

interface Props {
  kpi: Kpi;
  navigation: Navigation;
}

export function KpiCard({ kpi: { title, icon, value, lines, tone, opens }, navigation }: Props) {
  const { t } = useTranslation('board');
  const color = COLOR_OF[tone];
  // False for a neutral tone, which removes both the badge and its words from the spoken label.
  const status = tone !== 'neutral' && { icon: SIGN[tone], text: t(`kpiStatus.${tone}`) };
  // The filter drops false and empty parts but keeps the number 0: a plain truthiness check would
  // read out the title of a card at 0 without its figure.
  const spoken = [t(title), value, status && status.text, ...lines].filter((part) => part || part === 0).join(', ');
  return (
    <Card
      variant={opens ? 'interactive' : 'default'}
      accessibilityLabel={spoken}
      onPress={opens && (() => openRoute(navigation, opens.route, opens.params))}
      style={[styles.card, { borderTopColor: color }]}
    >
      <View style={styles.head}>
        <IconTile icon={icon} color={color} size={28} tint={0.12} />
        {opens && <Icon name="chevron-right" size={16} color={COLORS.textTertiary} />}
      </View>
      {/* Not beside the icon: on a phone, the longer titles would be cut there. */}
      <Text style={styles.title}>{t(title)}</Text>
      <View style={styles.figure}>
        <Text style={[styles.value, String(value).length > 12 && styles.long, { color }]}>{value}</Text>
        {status && (
          <View style={[styles.status, { backgroundColor: withAlpha(color, 0.14) }]}>
            <Icon name={status.icon} size={12} color={color} />
            <Text style={[styles.statusText, { color }]}>{status.text}</Text>
          </View>
        )}
      </View>
      {lines.map((line, at) => (
        <Text key={at} numberOfLines={lineLimit(2)} style={styles.line}>
          {line}
        </Text>
      ))}
    </Card>
  );
}

/**
 * `long` has to follow `value` in the style array to override its size: an amount of 13
 * characters, such as "$1,234,567.00", is set at 18.
 */
const styles = StyleSheet.create({
  card: { flexGrow: 1, gap: SPACING.xs, padding: SPACING.md, borderTopWidth: 3 },
  head: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  title: {
    fontFamily: FONTS.semiBold,
    fontSize: 12,
    lineHeight: 15,
    color: COLORS.textSecondary,
    textTransform: 'uppercase',
  },
  figure: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: SPACING.sm, rowGap: SPACING.xs },
  value: { ...TYPOGRAPHY.h3, fontFamily: FONTS.bold },
  long: { fontSize: 18 },
  status: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 4,
    paddingVertical: 2,
    paddingHorizontal: 6,
    borderRadius: RADIUS.xs + 2,
  },
  statusText: { fontFamily: FONTS.semiBold, fontSize: 12, lineHeight: 16 },
  line: TEXTS.tiny,
});

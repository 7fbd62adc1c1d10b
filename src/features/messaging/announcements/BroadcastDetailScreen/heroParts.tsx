/*
 * Pieces for the head of an announcement: the room to leave at its top, the rows with date and
 * audience, and the badges. Both components read the ready-made values that `useHeroInfo` builds,
 * so dates and role names arrive here already worded.
 */
import { StyleSheet, Text, View } from 'react-native';
import { COLORS, SPACING, TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Badge } from '@/kit/Badge';
import { Icon } from '@/kit/Icon';
import { letterRoom } from '@/kit/layout/letters';
import { aboveContent } from '@/kit/loading/RefreshLine';
import type { HeroProps } from './heroInfo';

/** The room for the refresh button that browsers show above the content. Coloured heads reach up behind it. */
export const TOP = (aboveContent as { marginTop: number } | undefined)?.marginTop ?? 0;

/** When it was sent, and to whom. */
export function Meta({ info }: Pick<HeroProps, 'info'>) {
  const { t } = useTranslation('broadcasts');
  // The icon name is also the React key of its row, so no two rows may use the same icon.
  const rows = [
    ['calendar', info.dateLabel],
    ['users', t('detail.sentTo', { audience: info.audienceLabel })],
  ] as const;
  return (
    <View style={styles.meta}>
      {rows.map(([icon, text]) => (
        <View key={icon} style={styles.row}>
          <Icon name={icon} size={14} color={COLORS.textSecondary} style={styles.icon} />
          <Text style={styles.text}>{text}</Text>
        </View>
      ))}
    </View>
  );
}

export function Badges({ message, info }: Pick<HeroProps, 'message' | 'info'>) {
  const { t } = useTranslation('broadcasts');
  // The role badge appears for every sender; the second badge needs a priority of exactly
  // `URGENT`.
  return (
    <View style={styles.badges}>
      <Badge text={info.roleLabel} variant={info.isSecurity ? 'warning' : 'accent'} size="small" />
      {message.priority === 'URGENT' && <Badge text={t('badge.urgent')} variant="danger" size="small" />}
    </View>
  );
}

/**
 * Where `letterRoom(20)` comes to 20, the icon's margin is (20 - 14) / 2 = 3.
 */
const styles = StyleSheet.create({
  meta: { gap: SPACING.xs },
  row: { flexDirection: 'row', gap: SPACING.sm },
  icon: { marginTop: (letterRoom(20) - 14) / 2 }, // level with the first line
  text: { ...TEXTS.small, flex: 1 },
  badges: { flexDirection: 'row', flexWrap: 'wrap', gap: SPACING.sm },
});

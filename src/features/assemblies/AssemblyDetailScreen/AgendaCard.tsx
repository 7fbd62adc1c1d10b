import { StyleSheet, Text, View } from 'react-native';
import type { AgendaItem } from '../../../api/records';
import { withAlpha } from '../../../config/color';
import { COLORS, FONTS, RADIUS, SPACING, TYPOGRAPHY } from '../../../config/theme';
import { useTranslation } from '../../../i18n/text';
import { Card } from '../../../kit/Card';
import { letterRoom } from '../../../kit/letters';

export function AgendaCard({ agenda }: { agenda: readonly AgendaItem[] }) {
  const { t } = useTranslation('assemblies');
  return (
    <Card title={t('detail.agenda')}>
      {[...agenda]
        .sort((one, other) => one.order - other.order)
        .map(({ _id, order, title, description }, at) => (
          <View key={_id ?? at} accessible style={styles.point}>
            <View style={styles.circle}>
              <Text style={styles.number}>{order}</Text>
            </View>
            <View style={styles.texts}>
              <Text style={styles.title}>{title}</Text>
              {!!description && <Text style={styles.text}>{description}</Text>}
            </View>
          </View>
        ))}
    </Card>
  );
}

const styles = StyleSheet.create({
  point: { flexDirection: 'row', gap: SPACING.md },
  circle: {
    alignItems: 'center',
    justifyContent: 'center',
    minWidth: letterRoom(28),
    height: letterRoom(28),
    borderRadius: RADIUS.full,
    backgroundColor: withAlpha(COLORS.accent, 0.14),
  },
  number: { fontFamily: FONTS.semiBold, fontSize: 14, color: COLORS.accent },
  texts: { flex: 1, gap: 2, paddingTop: 2 },
  title: { ...TYPOGRAPHY.body, fontFamily: FONTS.medium, color: COLORS.text },
  text: { ...TYPOGRAPHY.bodySm, color: COLORS.textSecondary },
});

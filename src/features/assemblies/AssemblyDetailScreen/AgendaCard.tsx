/*
 * Lists an assembly's agenda in a card, ordered by each item's `order`, with that number in a disc
 * beside the title and the description if there is one.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { AgendaItem } from '@/api/assembly';
import { COLORS, FONTS, SPACING, TEXTS, TYPOGRAPHY } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Card } from '@/kit/Card';
import { NumberDisc } from '@/kit/NumberDisc';

export function AgendaCard({ agenda }: { agenda: readonly AgendaItem[] }) {
  const { t } = useTranslation('assemblies');
  // The agenda is copied before sorting because `sort` works in place and the prop is readonly.
  // The disc shows `order` itself and not the position, so orders 1, 2 and 4 keep their gap. An
  // item without an `_id` takes its sorted position as the key.
  return (
    <Card title={t('detail.agenda')}>
      {[...agenda]
        .sort((one, other) => one.order - other.order)
        .map(({ _id, order, title, description }, at) => (
          <View key={_id ?? at} accessible style={styles.point}>
            <NumberDisc number={order} />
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
  texts: { flex: 1, gap: 2, paddingTop: 2 },
  title: { ...TYPOGRAPHY.body, fontFamily: FONTS.medium, color: COLORS.text },
  text: TEXTS.small,
});

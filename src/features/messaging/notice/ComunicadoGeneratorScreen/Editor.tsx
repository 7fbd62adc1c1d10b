import { StyleSheet, Text, View } from 'react-native';
import { COLORS, SPACING, TYPOGRAPHY } from '../../../../config/theme';
import { useTranslation } from '../../../../i18n/text';
import { Button } from '../../../../kit/Button';
import { Card } from '../../../../kit/Card';
import { IconButton } from '../../../../kit/IconButton';
import { Input } from '../../../../kit/Input';
import { MAX_CARDS, type Notice } from '../notice';

interface Props {
  notice: Notice;
  onChange: (changes: Partial<Notice>) => void;
}

/** The notice's parts, to be corrected by hand. */
export function Editor({ notice, onChange }: Props) {
  const { t } = useTranslation('adminOps');
  const { cards } = notice;
  const changeCard = (at: number, changes: { label?: string; value?: string }) =>
    onChange({ cards: cards.map((card, index) => (index === at ? { ...card, ...changes } : card)) });
  return (
    <Card variant="elevated" gap={SPACING.md}>
      <Input
        label={t('comunicado.subject')}
        autoCapitalize="sentences"
        value={notice.subtitle}
        onChange={(subtitle) => onChange({ subtitle })}
      />
      <Input
        multiline
        label={t('comunicado.mainText')}
        autoCapitalize="sentences"
        value={notice.intro}
        onChange={(intro) => onChange({ intro })}
        style={styles.text}
      />
      <Text style={styles.label}>{t('comunicado.highlights')}</Text>
      {cards.map((card, index) => {
        const n = index + 1;
        return (
          <View key={index} style={styles.card}>
            <View style={styles.cardLabel}>
              <Input
                accessibilityLabel={t('comunicado.highlightLabelA11y', { n })}
                placeholder={t('comunicado.highlightLabelPlaceholder')}
                autoCapitalize="characters"
                value={card.label}
                onChange={(label) => changeCard(index, { label })}
              />
            </View>
            <View style={styles.cardValue}>
              <Input
                accessibilityLabel={t('comunicado.highlightValueA11y', { n })}
                placeholder={t('comunicado.highlightValuePlaceholder')}
                value={card.value}
                onChange={(value) => changeCard(index, { value })}
              />
            </View>
            <IconButton
              icon="x"
              variant="ghost"
              accessibilityLabel={t('comunicado.removeHighlight', { n })}
              onPress={() => onChange({ cards: cards.filter((each) => each !== card) })}
              style={styles.remove}
            />
          </View>
        );
      })}
      {cards.length < MAX_CARDS && (
        <Button
          fullWidth
          variant="outline"
          icon="plus"
          title={t('comunicado.addHighlight')}
          onPress={() => onChange({ cards: [...cards, { label: '', value: '' }] })}
          style={styles.add}
        />
      )}
      <Input
        multiline
        label={t('comunicado.closingNote')}
        autoCapitalize="sentences"
        value={notice.note}
        onChange={(note) => onChange({ note })}
      />
    </Card>
  );
}

const styles = StyleSheet.create({
  text: { minHeight: 160 },
  label: { ...TYPOGRAPHY.label, color: COLORS.text },
  card: { flexDirection: 'row', alignItems: 'center', gap: SPACING.sm },
  cardLabel: { width: 120 },
  cardValue: { flex: 1 },
  remove: { width: 44, height: 52 },
  add: { borderStyle: 'dashed' },
});

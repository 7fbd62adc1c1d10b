/*
 * Holds the field for the notes and checks them before they go to the parent. The text itself
 * belongs to the parent, while the trimming and the length check happen here on the press of the
 * button.
 */
import { memo } from 'react';
import { ActivityIndicator, StyleSheet, Text } from 'react-native';
import { COLORS, SPACING, TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { Card } from '@/kit/Card';
import { showMessage } from '@/kit/feedback';
import { Input } from '@/kit/fields/Input';
import { Heading } from '@/kit/Heading';
import { letterRoom } from '@/kit/layout/letters';

/** The fewest characters that the assistant can write a notice from. */
const MIN_LENGTH = 8;

interface Props {
  rawText: string;
  onChange: (rawText: string) => void;
  onGenerate: (rawText: string) => void;
  isGenerating: boolean;
  /**
   * Blocks the button alone: the field stays editable while a notice is being written.
   * `isGenerating` changes just the icon and the title, so the parent has to set both.
   */
  disabled: boolean;
}

/** The field for rough notes, and the button that has a notice written from them. */
export const WritingCard = memo(function WritingCard({ rawText, onChange, onGenerate, isGenerating, disabled }: Props) {
  const { t } = useTranslation('adminOps');
  const generate = () => {
    // Counted without the outer blanks: "  no agua " leaves 7 characters and brings up the
    // message, "sin agua" has 8 and is sent. The trimmed text is what goes out; the field keeps
    // what was typed.
    const notes = rawText.trim();
    if (notes.length >= MIN_LENGTH) onGenerate(notes);
    else void showMessage(t('comunicado.alerts.missingTextTitle'), t('comunicado.alerts.missingTextMessage'));
  };
  return (
    <Card variant="elevated" gap={SPACING.md}>
      <Heading>{t('comunicado.writeTitle')}</Heading>
      <Text style={styles.hint}>{t('comunicado.writeHint')}</Text>
      <Input
        multiline
        accessibilityLabel={t('comunicado.writeTitle')}
        placeholder={t('comunicado.rawPlaceholder')}
        autoCapitalize="sentences"
        value={rawText}
        onChange={onChange}
        style={styles.notes}
      />
      <Button
        fullWidth
        icon={isGenerating ? <ActivityIndicator color={COLORS.onAccent} /> : 'sparkles'}
        title={isGenerating ? t('comunicado.generating') : t('comunicado.generate')}
        disabled={disabled}
        onPress={generate}
      />
    </Card>
  );
});

const styles = StyleSheet.create({
  hint: TEXTS.small,
  notes: { minHeight: letterRoom(140) },
});

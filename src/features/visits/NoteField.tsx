import { StyleSheet, Text } from 'react-native';
import { COLORS, SPACING, TYPOGRAPHY } from '../../config/theme';
import { useTranslation } from '../../i18n/text';
import { Input, type InputProps } from '../../kit/Input';

const LONGEST = 500;

interface Props extends InputProps {
  value: string;
  /** Says how much of it is used. */
  counted?: boolean;
}

export function NoteField({ counted = false, ...field }: Props) {
  const { t } = useTranslation('visits');
  return (
    <>
      <Input multiline maxLength={LONGEST} {...field} />
      {counted && (
        <Text accessibilityLiveRegion="polite" style={styles.counter}>
          {t('create.noteCounter', { count: field.value.length, max: LONGEST })}
        </Text>
      )}
    </>
  );
}

const styles = StyleSheet.create({
  counter: { ...TYPOGRAPHY.caption, color: COLORS.textTertiary, textAlign: 'right', marginTop: -SPACING.md },
});

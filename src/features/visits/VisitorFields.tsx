/*
 * Draws the inputs for one person's name, document, phone and plate. It keeps no state: the values
 * come from row, and changes go up through onChange. The parent owns the list of rows, and decides
 * with onRemove and disabled whether this one can be removed or edited.
 */
import { StyleSheet, Text, View } from 'react-native';
import { COLORS, SPACING, TYPOGRAPHY } from '../../config/theme';
import { useTranslation } from '../../i18n/text';
import { Button } from '../../kit/Button';
import { Card } from '../../kit/Card';
import { Input } from '../../kit/Input';
import type { VisitorRow } from './announcement';

interface Props {
  /** Counted from 1. */
  number: number;
  row: VisitorRow;
  /**
   * Receives only the field that changed, such as { phone: '600' }. The parent has to merge it
   * into the row; putting it in the row's place would lose the other fields.
   */
  onChange: (fields: Partial<VisitorRow>) => void;
  /** Absent for the only visitor. */
  onRemove?: () => void;
  /**
   * Shown at the name; the other inputs have no error of their own.
   */
  error?: string;
  disabled: boolean;
}

/** One person of an announced visit. */
export function VisitorFields({ number, row, onChange, onRemove, error, disabled }: Props) {
  const { t } = useTranslation('visits');
  // Only the first person's name is marked as required. The plate is turned into capitals in its
  // handler, so 'ab12' reaches the parent as 'AB12': autoCapitalize merely sets up the on-screen
  // keyboard, and does nothing for pasted text.
  return (
    <Card style={styles.card}>
      <View style={styles.head}>
        <Text role="heading" style={styles.title}>
          {t('create.visitorNumber', { number })}
        </Text>
        {onRemove && (
          <Button
            title={t('create.remove')}
            accessibilityLabel={t('create.removeA11y', { number })}
            variant="ghost"
            size="small"
            disabled={disabled}
            onPress={onRemove}
            style={styles.remove}
          />
        )}
      </View>
      <Input
        label={t('create.nameLabel')}
        placeholder={t('create.namePlaceholder')}
        required={number === 1}
        value={row.name}
        onChangeText={(name) => onChange({ name })}
        error={error}
        autoCapitalize="words"
        autoCorrect={false}
        autoComplete="off"
        editable={!disabled}
      />
      <Input
        label={t('create.documentLabel')}
        placeholder={t('create.documentPlaceholder')}
        value={row.document}
        onChangeText={(document) => onChange({ document })}
        autoCapitalize="characters"
        editable={!disabled}
      />
      <Input
        label={t('create.phoneLabel')}
        placeholder={t('create.phonePlaceholder')}
        value={row.phone}
        onChangeText={(phone) => onChange({ phone })}
        keyboardType="phone-pad"
        editable={!disabled}
      />
      <Input
        label={t('create.plateLabel')}
        placeholder={t('create.platePlaceholder')}
        value={row.plate}
        onChangeText={(plate) => onChange({ plate: plate.toUpperCase() })}
        autoCapitalize="characters"
        editable={!disabled}
      />
    </Card>
  );
}

/**
 * The minimum height of head keeps the heading row from shrinking to its title on a card without
 * the remove button.
 */
const styles = StyleSheet.create({
  card: { padding: SPACING.lg, paddingBottom: 0 },
  head: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    minHeight: 44,
    marginBottom: SPACING.sm,
  },
  title: { ...TYPOGRAPHY.h4, color: COLORS.text },
  // Its text, not its touch area, ends where the fields do.
  remove: { marginRight: -SPACING.lg },
});

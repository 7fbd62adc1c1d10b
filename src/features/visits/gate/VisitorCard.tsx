/*
 * Shows the input fields of one visitor in a form that may have several. It keeps no state: an
 * edit goes up as a part with the changed field, and the new value comes back through the visitor.
 * Whether onRemove is given decides the layout, since the numbered heading, the remove button and
 * the visitor's own plate appear with it.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { VisitorFields } from '../../../api/visits';
import { COLORS, SPACING, TYPOGRAPHY } from '../../../config/theme';
import { useTranslation } from '../../../i18n/text';
import { Button } from '../../../kit/Button';
import { Card } from '../../../kit/Card';
import { Input } from '../../../kit/Input';

interface Props {
  /**
   * Counts from 1, as it is shown and spoken. The name is marked as required for number 1 alone.
   */
  number: number;
  visitor: VisitorFields;
  /**
   * The parent has to merge the part into the visitor. Typing a phone number sends just the phone,
   * so replacing the visitor with it would lose the name and the document.
   */
  onChange: (part: Partial<VisitorFields>) => void;
  /** Absent for an only visitor. */
  onRemove?: () => void;
  /**
   * Decided by the parent and independent of the required mark, so a later visitor's name can show
   * the error too.
   */
  nameMissing: boolean;
  /**
   * Passed to each input; whether the visitor can be removed depends on onRemove alone.
   */
  readOnly: boolean;
}

/**
 * The plate is put into capitals in its handler, because autoCapitalize merely asks the keyboard
 * for them and leaves pasted text alone: ab1234 goes up as AB1234. The document gets the keyboard
 * setting alone and goes up as typed.
 */
export function VisitorCard({ number, visitor, onChange, onRemove, nameMissing, readOnly }: Props) {
  const { t } = useTranslation('security');
  return (
    <Card style={styles.card}>
      {onRemove && (
        <View style={styles.header}>
          <Text style={styles.title}>{t('common.visitorNumber', { number })}</Text>
          <Button
            title={t('common.remove')}
            variant="text"
            size="small"
            accessibilityLabel={t('registerVisit.removeVisitorA11y', { number })}
            onPress={onRemove}
          />
        </View>
      )}
      <Input
        label={t('registerVisit.fullNameLabel')}
        placeholder={t('common.egVisitorName')}
        required={number === 1}
        value={visitor.name}
        onChangeText={(name) => onChange({ name })}
        error={nameMissing ? t('registerVisit.visitorNameRequired') : undefined}
        autoCapitalize="words"
        autoCorrect={false}
        returnKeyType="next"
        readOnly={readOnly}
      />
      <Input
        label={t('registerVisit.documentLabel')}
        placeholder={t('registerVisit.documentPlaceholder')}
        value={visitor.document}
        onChangeText={(document) => onChange({ document })}
        autoCapitalize="characters"
        autoCorrect={false}
        autoComplete="off"
        readOnly={readOnly}
      />
      <Input
        label={t('registerVisit.phoneLabel')}
        placeholder={t('registerVisit.phonePlaceholder')}
        value={visitor.phone}
        onChangeText={(phone) => onChange({ phone })}
        keyboardType="phone-pad"
        autoComplete="off"
        readOnly={readOnly}
      />
      {onRemove && (
        <Input
          label={t('registerVisit.plateLabel')}
          placeholder={t('registerVisit.platePlaceholder')}
          value={visitor.plate}
          onChangeText={(plate) => onChange({ plate: plate.toUpperCase() })}
          autoCapitalize="characters"
          autoCorrect={false}
          autoComplete="off"
          readOnly={readOnly}
        />
      )}
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { padding: SPACING.lg, paddingBottom: 0 },
  header: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', marginBottom: SPACING.sm },
  title: { ...TYPOGRAPHY.label, color: COLORS.text },
});

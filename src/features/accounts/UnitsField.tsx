import { StyleSheet, Text, View } from 'react-native';
import type { Unit } from '../../api/records';
import { COLORS, SPACING, TYPOGRAPHY } from '../../config/theme';
import { useTranslation } from '../../i18n/text';
import { FieldHelp, type FieldProps } from '../../kit/FieldFrame';
import { UnitPicker } from '../../kit/UnitPicker';

interface Props extends FieldProps<string[]> {
  /** Of the building that the link belongs to. */
  units: Unit[] | undefined;
  placeholder: string;
  /** Of the sheet. */
  title?: string;
}

/** The units that somebody says are theirs. */
export function UnitsField({ units, help, testID, ...picker }: Props) {
  const { t } = useTranslation('auth');
  if (!units?.length) return <Text style={styles.none}>{t('register.noUnits')}</Text>;
  return (
    <View testID={testID} style={styles.field}>
      <UnitPicker {...picker} units={units} multiple required />
      {!!help && !picker.error && <FieldHelp text={help} />}
    </View>
  );
}

const styles = StyleSheet.create({
  field: { marginBottom: 20 },
  none: { ...TYPOGRAPHY.body, color: COLORS.textSecondary, marginBottom: SPACING.xl },
});

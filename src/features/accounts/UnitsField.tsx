import { StyleSheet, Text } from 'react-native';
import type { Unit } from '@/api/records';
import { TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import type { FieldProps } from '@/kit/fields/FieldFrame';
import { UnitPicker } from '@/kit/fields/UnitPicker';

interface Props extends FieldProps<string[]> {
  /** Of the building that the link belongs to. */
  units: Unit[] | undefined;
  placeholder: string;
  /** The title of the sheet in which units are chosen. */
  title?: string;
}

/** The units that somebody says are theirs. */
export function UnitsField({ units, ...field }: Props) {
  const { t } = useTranslation('auth');
  if (!units?.length) return <Text style={styles.none}>{t('register.noUnits')}</Text>;
  return <UnitPicker {...field} units={units} multiple required />;
}

const styles = StyleSheet.create({ none: TEXTS.quiet });

import { StyleSheet, Text } from 'react-native';
import { COLORS, TYPOGRAPHY } from '@/config/theme';
import { formatUnit } from '@/kit/values/units';
import { useAuth } from '@/session/session';

/** Which unit a page about money is for: its owner may have several. */
export function OwnUnit() {
  const unit = formatUnit(useAuth().user?.unitId);
  return !!unit && <Text style={styles.unit}>{unit}</Text>;
}

const styles = StyleSheet.create({ unit: { ...TYPOGRAPHY.label, color: COLORS.textSecondary, textAlign: 'center' } });

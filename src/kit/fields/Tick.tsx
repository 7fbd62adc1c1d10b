import { StyleSheet, View } from 'react-native';
import { COLORS, RADIUS } from '@/config/theme';
import { Icon } from '../Icon';

/** The look of a checkbox, or of a radio button if `round`. The element around it needs the role and state. */
export const Tick = ({ checked, round = false }: { checked: boolean; round?: boolean }) => (
  <View style={[styles.box, round && styles.round, checked && styles.checked]}>
    {checked && <Icon name="check" size={14} color={COLORS.onAccent} />}
  </View>
);

const styles = StyleSheet.create({
  box: {
    width: 22,
    height: 22,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 6,
    borderWidth: 1.5,
    borderColor: COLORS.textTertiary,
  },
  round: { borderRadius: RADIUS.full },
  checked: { borderColor: COLORS.accent, backgroundColor: COLORS.accent },
});

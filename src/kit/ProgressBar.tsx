import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { COLORS, RADIUS } from '@/config/theme';

interface Props {
  /** Per cent. */
  value: number;
  color?: string;
  /** 8 unless set; 4 on the cards of a list. */
  height?: number;
  /** What it is that goes on, where no text beside it says so. */
  label?: string;
  style?: StyleProp<ViewStyle>;
}

/** How far something has come. */
export function ProgressBar({ value, color = COLORS.accent, height = 8, label, style }: Props) {
  const percent = Math.min(100, Math.max(0, value || 0));
  return (
    <View
      accessible
      role="progressbar"
      aria-label={label}
      aria-valuemin={0}
      aria-valuemax={100}
      aria-valuenow={Math.round(percent)}
      style={[styles.track, { height }, style]}
    >
      <View style={[styles.fill, { width: `${percent}%`, backgroundColor: color }]} />
    </View>
  );
}

const styles = StyleSheet.create({
  track: { borderRadius: RADIUS.full, overflow: 'hidden', backgroundColor: COLORS.surfaceHighlight },
  fill: { height: '100%', borderRadius: RADIUS.full },
});

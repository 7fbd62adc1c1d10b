import { StyleSheet, View } from 'react-native';
import { COLORS, RADIUS } from '@/config/theme';

interface Props {
  /** Per cent. */
  value: number;
  color?: string;
  /** 8 unless set; 4 on the cards of a list. */
  height?: number;
  /** Its name for screen readers, which don't connect it with the text beside it. */
  label: string;
}

/** How far something has come. */
export function ProgressBar({ value, color = COLORS.accent, height = 8, label }: Props) {
  const percent = Math.min(100, Math.max(0, value || 0));
  return (
    <View
      accessible
      role="progressbar"
      aria-label={label}
      aria-valuemin={0}
      aria-valuemax={100}
      aria-valuenow={Math.round(percent)}
      style={[styles.track, { height }]}
    >
      <View style={[styles.fill, { width: `${percent}%`, backgroundColor: color }]} />
    </View>
  );
}

const styles = StyleSheet.create({
  track: { borderRadius: RADIUS.full, overflow: 'hidden', backgroundColor: COLORS.surfaceHighlight },
  fill: { height: '100%', borderRadius: RADIUS.full },
});

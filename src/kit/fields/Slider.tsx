import { StyleSheet } from 'react-native';
import Native from '@react-native-community/slider';
import { COLORS } from '@/config/theme';

export interface SliderProps {
  /** The initial value. After a refused change, render it with another `key`, or it stays where it was moved to. */
  value: number;
  min: number;
  max: number;
  step: number;
  /** The name for screen readers. */
  label: string;
  disabled?: boolean;
  /** Called when the person lets go of it. */
  onRelease: (value: number) => void;
}

/** For a value that is found by trying, like a lamp's brightness. */
export const Slider = ({ value, min, max, step, label, disabled, onRelease }: SliderProps) => (
  <Native
    value={value}
    minimumValue={min}
    maximumValue={max}
    step={step}
    accessibilityLabel={label}
    disabled={disabled}
    onSlidingComplete={onRelease}
    minimumTrackTintColor={COLORS.accent}
    maximumTrackTintColor={COLORS.gray500}
    thumbTintColor={COLORS.accent}
    style={styles.slider}
  />
);

const styles = StyleSheet.create({ slider: { height: 44 } });

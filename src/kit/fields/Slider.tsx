import { StyleSheet } from 'react-native';
import Native from '@react-native-community/slider';
import { COLORS } from '@/config/theme';

export interface SliderProps {
  /** Where it stands until it is moved. After a refusal, draw it anew with another `key`, or it stays where it was left. */
  value: number;
  min: number;
  max: number;
  step: number;
  /** Spoken. */
  label: string;
  disabled?: boolean;
  /** Once the finger or the key lets go. */
  onRelease: (value: number) => void;
}

/** A value that is found by trying rather than typed. */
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

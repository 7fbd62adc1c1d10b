import { useImperativeHandle, useRef } from 'react';
import { Platform, StyleSheet, View, type ViewInstance } from 'react-native';
import { COLORS, RADIUS, SPACING } from '@/config/theme';
import { PinMap } from '@/platform/PinMap';
import { FieldFrame, useHint, type FieldProps } from './FieldFrame';
import { FieldRow } from './Fields';
import { Input, type InputProps } from './Input';
import { placeOf, readPoint, withTyped, type Place } from './place';

/** Coordinates may have a minus sign, which the number pads of browsers lack. */
const COORDINATE_KEYS = Platform.OS === 'web' ? 'default' : 'numeric';

type Coordinate = Pick<InputProps, 'label' | 'placeholder' | 'error' | 'onBlur'>;

interface Props extends FieldProps<Place> {
  latitude: Coordinate;
  longitude: Coordinate;
}

/**
 * A field for a place: a pin on a map, if the device has one, and two coordinates, which are one field of the form.
 */
export function PlaceField({ value, onChange, latitude, longitude, disabled, ref, onNext, ...frame }: Props) {
  const first = useRef<ViewInstance>(null);
  const second = useRef<ViewInstance>(null);
  // An error leads the person to the coordinate that is wrong.
  const isSecond = !!longitude.error && !latitude.error;
  useImperativeHandle(ref, () => (isSecond ? second : first).current!, [isSecond]);
  const { id, hint } = useHint(frame.error, frame.help);
  const inputFor = (name: keyof Place, coordinate: Coordinate) => (
    <Input
      {...(!coordinate.error && hint)}
      {...coordinate}
      wrong={!!(coordinate.error || frame.error)}
      ref={name === 'latitude' ? first : second}
      value={value[name]}
      onChange={(text) => onChange(withTyped(value, name, text))}
      disabled={disabled}
      onNext={name === 'latitude' ? () => second.current?.focus() : onNext}
      keyboardType={COORDINATE_KEYS}
      autoCapitalize="none"
      autoCorrect={false}
    />
  );
  return (
    <FieldFrame {...frame} id={id}>
      <View style={styles.parts}>
        {PinMap && (
          <View pointerEvents={disabled ? 'none' : 'auto'} style={styles.frame}>
            <PinMap point={readPoint(value)} onChange={(point) => onChange(placeOf(point))} style={styles.map} />
          </View>
        )}
        <FieldRow>
          {inputFor('latitude', latitude)}
          {inputFor('longitude', longitude)}
        </FieldRow>
      </View>
    </FieldFrame>
  );
}

const styles = StyleSheet.create({
  parts: { gap: SPACING.md },
  frame: { height: 220, borderRadius: RADIUS.lg, borderWidth: 1, borderColor: COLORS.border, overflow: 'hidden' },
  map: { flex: 1 },
});

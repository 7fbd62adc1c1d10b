import { useId } from 'react';
import { StyleSheet, type StyleProp, type ViewStyle } from 'react-native';
import Svg, { Defs, LinearGradient, Rect, Stop } from 'react-native-svg';

interface Props {
  stops: readonly { offset: number; color: string; opacity?: number }[];
  direction?: 'vertical' | 'horizontal' | 'diagonal';
  /** The gradient's name in the drawing. It has to be the only one on the screen. */
  id?: string;
  style?: StyleProp<ViewStyle>;
}

/** A colour gradient that covers its parent and lets touches through. */
export function GradientFill({ stops, direction = 'vertical', id, style }: Props) {
  const ownId = useId();
  const name = id ?? ownId;
  return (
    <Svg
      width="100%"
      height="100%"
      preserveAspectRatio="none"
      pointerEvents="none"
      aria-hidden
      style={[StyleSheet.absoluteFill, style]}
    >
      <Defs>
        <LinearGradient
          id={name}
          x1="0"
          y1="0"
          x2={direction === 'vertical' ? '0' : '1'}
          y2={direction === 'horizontal' ? '0' : '1'}
        >
          {stops.map(({ offset, color, opacity = 1 }, index) => (
            <Stop key={index} offset={offset} stopColor={color} stopOpacity={opacity} />
          ))}
        </LinearGradient>
      </Defs>
      <Rect width="100%" height="100%" fill={`url(#${name})`} />
    </Svg>
  );
}

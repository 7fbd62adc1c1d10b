/*
 * One press flag drives two effects: a spring that scales the whole element, and the caller's
 * `style` function, which gets the same flag to change colours or borders. The two press handlers
 * are used up here, so the props leave them out.
 */
import { useState } from 'react';
import { Animated, Pressable, type PressableProps, type StyleProp, type ViewStyle } from 'react-native';
import { spokenHint } from './spokenHint';
import { useMeantPress } from './useMeantPress';

const AnimatedPressable = Animated.createAnimatedComponent(Pressable);

export interface ShrinkingPressableProps extends Omit<PressableProps, 'style' | 'onPressIn' | 'onPressOut'> {
  /** The scale while it is pressed, such as 0.97. */
  shrinkTo: number;
  style: (pressed: boolean) => StyleProp<ViewStyle>;
}

/** Shrinks a little while it is pressed: the base of the kit's buttons and cards. */
export function ShrinkingPressable({ shrinkTo, style, accessibilityHint, onPress, ...rest }: ShrinkingPressableProps) {
  const ownPress = useMeantPress(onPress);
  const [pressed, setPressed] = useState(false);
  // The initialiser runs on the first render only, so one value lasts through all later ones. A
  // new value on each render would cut a running spring short.
  const [scale] = useState(() => new Animated.Value(1));
  const press = (isPressed: boolean) => {
    setPressed(isPressed);
    const toValue = isPressed ? shrinkTo : 1;
    // With a `shrinkTo` of 0.97, a press springs from 1 to 0.97 and its end back to 1. A quick tap
    // turns round from wherever the scale is by then.
    Animated.spring(scale, { toValue, speed: 50, bounciness: 4, useNativeDriver: true }).start();
  };
  return (
    <AnimatedPressable
      {...rest}
      {...spokenHint(accessibilityHint)}
      onPress={ownPress}
      onPressIn={() => press(true)}
      onPressOut={() => press(false)}
      style={[{ transform: [{ scale }] }, style(pressed)]}
    />
  );
}

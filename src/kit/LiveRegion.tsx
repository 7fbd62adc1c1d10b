import type { ReactNode, Ref } from 'react';
import { StyleSheet, View, type StyleProp, type ViewInstance, type ViewStyle } from 'react-native';

interface Props {
  /** Interrupts what is being spoken: for errors and the result of what the person just did. */
  alert?: boolean;
  ref?: Ref<ViewInstance>;
  /** Its look while there is something to say. */
  style?: StyleProp<ViewStyle>;
  /** Nothing, or false, while there is nothing to say. */
  children: ReactNode;
}

/**
 * Screen readers speak what appears or changes in it, but only if it was there before: so keep it mounted while it is
 * empty. It takes no space then. Android leaves out views that show nothing, unless they aren't `collapsable`.
 * For a single `Text` that changes, its `accessibilityLiveRegion` is enough; there, Android ignores `aria-live`.
 */
export const LiveRegion = ({ alert, ref, style, children }: Props) => (
  <View
    ref={ref}
    role={alert ? 'alert' : undefined}
    aria-live={alert ? 'assertive' : 'polite'}
    collapsable={false}
    style={children ? style : styles.empty}
  >
    {children}
  </View>
);

// Otherwise the `gap` of a column would make room for it.
const styles = StyleSheet.create({ empty: { position: 'absolute' } });

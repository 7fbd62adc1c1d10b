import type { ReactNode, Ref } from 'react';
import { StyleSheet, View, type ViewInstance } from 'react-native';

interface Props {
  /** For errors and the result of what the person just did. */
  alert?: boolean;
  /** Interrupts what is being spoken. */
  urgent?: boolean;
  ref?: Ref<ViewInstance>;
  /** Nothing, or false, while there is nothing to say. */
  children: ReactNode;
}

/**
 * Screen readers speak what appears or changes in it, but only if it was there before: so keep it mounted while it is
 * empty. It takes no space then. Android leaves out views that show nothing, unless they aren't `collapsable`.
 * For a single `Text` that changes, its `accessibilityLiveRegion` is enough; there, Android ignores `aria-live`.
 */
export const LiveRegion = ({ alert, urgent, ref, children }: Props) => (
  <View
    ref={ref}
    role={alert ? 'alert' : undefined}
    aria-live={urgent ? 'assertive' : 'polite'}
    collapsable={false}
    style={children ? styles.filled : styles.empty}
  >
    {children}
  </View>
);

const styles = StyleSheet.create({
  filled: { alignSelf: 'stretch' },
  empty: { position: 'absolute' }, // otherwise the `gap` of a column would make room for it
});

import type { ReactNode } from 'react';
import { View, type StyleProp, type ViewStyle } from 'react-native';
import { FieldFrame, useHint, type FieldProps } from './FieldFrame';

interface Props extends Omit<FieldProps<never>, 'value' | 'onChange' | 'disabled'> {
  role: 'radiogroup' | 'group' | 'tablist';
  /** The style of the group itself; `style` is for the whole field. */
  layout: StyleProp<ViewStyle>;
  children: ReactNode;
}

/** A field that consists of several buttons. For screen readers, it is one group. */
export function FieldGroup({ role, layout, children, ref, testID, accessibilityLabel, ...frame }: Props) {
  const { id, hint } = useHint(frame.error, frame.help);
  return (
    <FieldFrame {...frame} id={id}>
      <View
        ref={ref}
        role={role}
        aria-label={accessibilityLabel ?? frame.label}
        {...hint}
        testID={testID}
        style={layout}
      >
        {children}
      </View>
    </FieldFrame>
  );
}

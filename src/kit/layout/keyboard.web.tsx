/*
 * Gives browsers plain React Native views under the names that the native keyboard components
 * have, so that screens can use either without a change. The wrappers take out the props meant for
 * keyboard handling and pass on the rest.
 */
import type { ComponentProps, ReactNode } from 'react';
import { ScrollView, View, type ScrollViewProps, type ViewProps } from 'react-native';
import type * as native from 'react-native-keyboard-controller';

type Own = 'bottomOffset' | 'extraKeyboardSpace' | 'disableScrollOnKeyboardHide' | 'enabled' | 'mode';

export const KeyboardProvider = ({ children }: { children: ReactNode }) => children;

/**
 * These five are named only to keep them out of `rest`, and so away from `ScrollView`.
 */
export function KeyboardAwareScrollView({
  bottomOffset,
  extraKeyboardSpace,
  disableScrollOnKeyboardHide,
  enabled,
  mode,
  ...rest
}: ScrollViewProps & Pick<ComponentProps<typeof native.KeyboardAwareScrollView>, Own>) {
  return <ScrollView {...rest} />;
}

export const KeyboardStickyView = ({ offset, ...rest }: ViewProps & { offset?: object }) => <View {...rest} />;

export const KeyboardAvoidingView = ({
  behavior,
  keyboardVerticalOffset,
  ...rest
}: ViewProps & { behavior?: string; keyboardVerticalOffset?: number }) => <View {...rest} />;

/**
 * `ref` isn't taken out, so it goes on to the `ScrollView` with the rest.
 */
export const KeyboardChatScrollView = ({
  offset,
  inverted,
  ...rest
}: ScrollViewProps & Pick<ComponentProps<typeof native.KeyboardChatScrollView>, 'offset' | 'inverted' | 'ref'>) => (
  <ScrollView {...rest} />
);

/** To a browser, a list that gets shorter while somebody types scrolls too: the next letters would be lost. */
export const CLOSED_BY_SCROLLING = 'none';

export const useKeyboardIsOpen = () => false;

import { useEffect, useRef } from 'react';
import { StyleSheet, View, type StyleProp, type ViewInstance, type ViewStyle } from 'react-native';
import { show } from '../layout/scrolling';
import { Notice } from '../Notice';

interface Props {
  message?: string | null;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

/** An error about a form as a whole. Keep it mounted without a message too: it takes no space then. */
export function FormAlert({ message, style, testID }: Props) {
  const place = useRef<ViewInstance>(null);
  useEffect(() => {
    if (message && place.current) show(place.current); // it may be scrolled away, or behind the keyboard
  }, [message]);
  return (
    // Screen readers speak a new message only if this element was there before it.
    <View ref={place} role="alert" aria-live="assertive" collapsable={false} style={!message && styles.absent}>
      {!!message && <Notice tone="danger" text={message} style={style} testID={testID} />}
    </View>
  );
}

// Takes the empty element out of the column, whose `gap` would make room for it.
const styles = StyleSheet.create({ absent: { position: 'absolute' } });

import { useEffect, useRef } from 'react';
import { StyleSheet, View, type StyleProp, type ViewInstance, type ViewStyle } from 'react-native';
import { show } from '../layout/scrolling';
import { Notice } from '../Notice';

interface Props {
  message?: string | null;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

/** What went wrong with the form as a whole. Takes no room without a message. */
export function FormAlert({ message, style, testID }: Props) {
  const place = useRef<ViewInstance>(null);
  useEffect(() => {
    if (message && place.current) show(place.current); // it may be scrolled away, or behind the keyboard
  }, [message]);
  return (
    // Screen readers speak a new message only if this element was there before it.
    <View ref={place} role="alert" aria-live="assertive" collapsable={false} style={!message && styles.absent}>
      {!!message && <Notice tone="danger" text={message} testID={testID} style={style} />}
    </View>
  );
}

// Takes the empty element out of the column, whose `gap` would make room for it.
const styles = StyleSheet.create({ absent: { position: 'absolute' } });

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
    if (message && place.current) show(place.current); // it may stand below the edge, or under the keyboard
  }, [message]);
  return (
    // Spoken when the message comes: the place for it must be there before.
    <View ref={place} role="alert" aria-live="assertive" collapsable={false} style={!message && styles.absent}>
      {!!message && <Notice tone="danger" text={message} testID={testID} style={style} />}
    </View>
  );
}

// Out of the row of things that are kept apart.
const styles = StyleSheet.create({ absent: { position: 'absolute' } });

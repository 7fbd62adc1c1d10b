import { useEffect, useRef } from 'react';
import { View, type StyleProp, type ViewInstance, type ViewStyle } from 'react-native';
import { SPACING } from '../config/theme';
import { Notice } from './Notice';
import { show } from './places';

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
    <View ref={place} role="alert" aria-live="assertive" collapsable={false}>
      {!!message && (
        <Notice tone="danger" text={message} testID={testID} style={[{ marginBottom: SPACING.md }, style]} />
      )}
    </View>
  );
}

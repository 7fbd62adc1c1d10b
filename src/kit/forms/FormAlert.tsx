import { useEffect, useRef } from 'react';
import type { StyleProp, ViewInstance, ViewStyle } from 'react-native';
import { show } from '../layout/scrolling';
import { LiveRegion } from '../LiveRegion';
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
    <LiveRegion ref={place} alert>
      {!!message && <Notice tone="danger" text={message} style={style} testID={testID} />}
    </LiveRegion>
  );
}

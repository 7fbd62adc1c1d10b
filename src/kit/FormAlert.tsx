import { View, type StyleProp, type ViewStyle } from 'react-native';
import { SPACING } from '../config/theme';
import { Notice } from './Notice';

interface Props {
  message?: string | null;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

/** What went wrong with the form as a whole. Takes no room without a message. */
export const FormAlert = ({ message, style, testID }: Props) => (
  // Spoken when the message comes: the place for it must be there before.
  <View role="alert" aria-live="assertive" collapsable={false}>
    {!!message && <Notice tone="danger" text={message} testID={testID} style={[{ marginBottom: SPACING.md }, style]} />}
  </View>
);

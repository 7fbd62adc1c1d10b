import { Text, type TextProps } from 'react-native';

/** The sheet is a picture: its letters don't grow with the phone's. */
export const SheetText = (props: TextProps) => <Text allowFontScaling={false} {...props} />;

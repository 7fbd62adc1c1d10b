import { Text, type TextProps } from 'react-native';

/** A text on the sheet. It ignores the phone's letter size: everybody's picture must look the same. */
export const SheetText = (props: TextProps) => <Text allowFontScaling={false} {...props} />;

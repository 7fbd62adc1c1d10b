import { StyleSheet, View } from 'react-native';
import { SPACING } from '../config/theme';
import { Button, type ButtonProps } from './Button';
import { letterRoom } from './letters';

const PADDING = SPACING.sm;
/** What a button needs for its longest word. */
const roomFor = ({ title }: ButtonProps) => Math.max(...title.split(' ').map((word) => word.length)) * 9;

/** Buttons of equal width side by side. Where words would be cut, as with large letters, each has its line. */
export function ButtonRow({ buttons }: { buttons: ButtonProps[] }) {
  const flexBasis = Math.max(letterRoom(100), letterRoom(Math.max(...buttons.map(roomFor))) + 2 * PADDING);
  return (
    <View style={styles.row}>
      {buttons.map((button) => (
        <Button key={button.title} {...button} style={[styles.button, { flexBasis }, button.style]} />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', gap: SPACING.md },
  button: { flexGrow: 1, paddingHorizontal: PADDING },
});

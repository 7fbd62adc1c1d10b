import { StyleSheet, View } from 'react-native';
import { SPACING } from '@/config/theme';
import { Button, WIDEST_BUTTON, type ButtonProps } from './Button';
import { letterRoom, wordRoom } from './layout/letters';

const PADDING = SPACING.sm;
/** The width of an outlined button's two borders. */
const BORDERS = 3;
/** The width that a button needs for its icon and longest word. */
const roomFor = ({ title, icon, size }: ButtonProps) =>
  wordRoom(title, size === 'small' ? 14 : 16) + (icon ? 20 + SPACING.sm : 0) + 2 * PADDING + BORDERS;

/** Buttons of equal width side by side. If a word would be cut, as with large letters, they are below each other. */
export function ButtonRow({ buttons }: { buttons: ButtonProps[] }) {
  const flexBasis = Math.max(letterRoom(100), ...buttons.map(roomFor));
  return (
    <View style={styles.row}>
      {buttons.map((button) => (
        <Button key={button.title} {...button} style={[styles.button, { flexBasis }, button.style]} />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', gap: SPACING.md },
  button: { flexGrow: 1, maxWidth: WIDEST_BUTTON, paddingHorizontal: PADDING },
});

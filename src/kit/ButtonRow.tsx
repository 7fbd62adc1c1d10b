import { StyleSheet, View } from 'react-native';
import { SPACING } from '@/config/theme';
import { Button, WIDEST_BUTTON, type ButtonProps } from './Button';
import { letterRoom, wordRoom } from './layout/letters';

const PADDING = SPACING.sm;
/** Of outlined ones, at both sides. */
const BORDERS = 3;
/** What a button needs for its longest word, beside its icon. */
const roomFor = ({ title, icon, size }: ButtonProps) =>
  wordRoom(title, size === 'small' ? 14 : 16) + (icon ? 20 + SPACING.sm : 0) + 2 * PADDING + BORDERS;

/** Buttons of equal width side by side. Where words would be cut, as with large letters, each has its line. */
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

import { StyleSheet, View } from 'react-native';
import { SPACING } from '../config/theme';
import { Button, type ButtonProps } from './Button';
import { letterRoom } from './letters';

/** Buttons of equal width side by side. With large letters each has its line. */
export const ButtonRow = ({ buttons }: { buttons: ButtonProps[] }) => (
  <View style={styles.row}>
    {buttons.map((button) => (
      <Button key={button.title} {...button} style={[styles.button, { flexBasis: letterRoom(100) }, button.style]} />
    ))}
  </View>
);

const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', gap: SPACING.md },
  button: { flexGrow: 1, paddingHorizontal: SPACING.sm },
});

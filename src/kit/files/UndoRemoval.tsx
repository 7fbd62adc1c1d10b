import { StyleSheet, Text, View } from 'react-native';
import { SPACING, TEXTS } from '@/config/theme';
import { Button } from '../Button';
import { LiveRegion } from '../LiveRegion';

interface Props {
  text: string;
  undoLabel: string;
  disabled?: boolean;
  /** Null while there is nothing to put back. */
  onUndo: (() => void) | null;
}

/** Shown below files: says that one was removed, with a button that puts it back. */
export const UndoRemoval = ({ text, undoLabel, disabled, onUndo }: Props) => (
  <LiveRegion>
    {onUndo && (
      <View style={styles.row}>
        <Text style={styles.text}>{text}</Text>
        <Button title={undoLabel} icon="undo-2" variant="text" size="small" disabled={disabled} onPress={onUndo} />
      </View>
    )}
  </LiveRegion>
);

const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: SPACING.sm },
  text: TEXTS.small,
});

/*
 * Shows a notice at the bottom of a thread and, below it, whatever is left in the draft under
 * `draftKey`. It reports its layout and pads its bottom edge with the same hooks as the composer,
 * so it fits the same place.
 */
import { StyleSheet, Text, View } from 'react-native';
import { COLORS, SPACING, TEXTS } from '@/config/theme';
import { useBarBelowToasts } from '../feedback/shown';
import { Icon } from '../Icon';
import { getContentWidthStyle } from '../layout/contentWidth';
import { useComposerBottomInset } from './ChatComposer';
import { changeDraft, useDraft } from './drafts';
import { Unsent } from './Unsent';

interface Props {
  text: string;
  /** That of the composer which it replaces: shows what the person was still writing there. */
  draftKey?: string;
}

/** Replaces the composer of a thread in which nobody can write any more. */
export function ClosedThread({ text, draftKey = '' }: Props) {
  const draft = useDraft(draftKey);
  const measure = useBarBelowToasts();
  // Spaces alone don't count as text: a draft of two spaces shows nothing, but with one file it
  // does. While a draft is being sent, it isn't offered as unsent.
  const isLeft = !draft.sending && (!!draft.text.trim() || draft.files.length > 0);
  // The bottom padding stands last in the style array because it must override the one in
  // `styles.content`. Discarding empties text and files together, as either would keep `isLeft`
  // true.
  return (
    <View style={styles.bar} onLayout={measure}>
      <View
        style={[styles.content, getContentWidthStyle('form'), { paddingBottom: SPACING.lg + useComposerBottomInset() }]}
      >
        <View style={styles.line}>
          <Icon name="triangle-alert" size={18} color={COLORS.warning} />
          <Text style={styles.text}>{text}</Text>
        </View>
        {isLeft && <Unsent {...draft} onDiscard={() => changeDraft(draftKey, () => ({ text: '', files: [] }))} />}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { backgroundColor: COLORS.surface, borderTopWidth: 1, borderTopColor: COLORS.border },
  content: { gap: SPACING.md, padding: SPACING.lg },
  line: { flexDirection: 'row', justifyContent: 'center', alignItems: 'center', gap: SPACING.sm },
  text: { ...TEXTS.quiet, flexShrink: 1 },
});

/*
 * Shows one chosen item as a pill of text, with a button to take it out if the caller passes
 * `onRemove`. Without that function the chip is plain text, which is how the unit field shows its
 * choices while it is disabled or loading.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { withAlpha } from '@/config/color';
import { COLORS, FONTS, RADIUS, SPACING } from '@/config/theme';
import { Icon } from '../../Icon';
import { TouchMargin } from '../../layout/TouchMargin';
import { useMeantPress } from '../../useMeantPress';

interface Props {
  text: string;
  onRemove?: () => void;
  /** The remove button's label for screen readers: "Quitar T1 123". */
  removeLabel?: string;
}

/** Something chosen, which can be taken out again. */
export const Chip = ({ text, onRemove, removeLabel }: Props) => {
  // A hook has to run in every render, so this comes before the check for `onRemove` and is also
  // given undefined.
  const remove = useMeantPress(onRemove);
  return (
    <View style={styles.chip}>
      <Text numberOfLines={2} style={styles.text}>
        {text}
      </Text>
      {onRemove && (
        <Pressable role="button" aria-label={removeLabel} onPress={remove} hitSlop={10} style={styles.remove}>
          <TouchMargin size={10} />
          <Icon name="x" size={14} color={COLORS.accentLight} />
        </Pressable>
      )}
    </View>
  );
};

/**
 * The remove button is 24 wide, and its `hitSlop` asks for 10 more on each side: 44 in all, in a
 * chip that may be only 32 high.
 */
const styles = StyleSheet.create({
  chip: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: SPACING.xs,
    maxWidth: 220,
    minHeight: 32,
    paddingHorizontal: SPACING.md,
    borderRadius: RADIUS.full,
    borderWidth: 1,
    borderColor: withAlpha(COLORS.accent, 0.3),
    backgroundColor: withAlpha(COLORS.accent, 0.14),
  },
  text: { flexShrink: 1, fontFamily: FONTS.medium, fontSize: 13, color: COLORS.accentLight },
  remove: { width: 24, height: 24, alignItems: 'center', justifyContent: 'center', marginRight: -SPACING.xs },
});

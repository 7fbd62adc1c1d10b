import { Pressable, StyleSheet, Text } from 'react-native';
import { FONTS, RADIUS, SPACING } from '@/config/theme';
import { text } from '@/i18n/text';
import { toast } from './feedback';
import { Icon } from './Icon';
import { TouchMargin } from './layout/TouchMargin';
import { copyToClipboard } from './values/share';

interface Props {
  /** What is copied: one of the numbers that `copyableNumbers` finds in a text. */
  number: string;
  /** The group of translations with the chip's texts. */
  words: 'events:detail' | 'broadcasts:presentation';
  /** Shows the number on the chip too, for where the text it comes from isn't right beside it. */
  shown?: boolean;
  color: string;
  background: string;
}

/** A button that copies a phone or payment app number out of what somebody wrote. */
export function CopyChip({ number, words, shown, color, background }: Props) {
  const copy = async () => {
    if (await copyToClipboard(number)) toast.success(text(`${words}.copiedToast`, { text: number }));
    else toast.error(text(`${words}.copyError`));
  };
  return (
    <Pressable
      role="button"
      aria-label={text(`${words}.copyA11y`, { text: number })}
      hitSlop={6}
      onPress={() => void copy()}
      style={({ pressed }) => [styles.chip, { backgroundColor: background }, pressed && styles.pressed]}
    >
      <TouchMargin size={6} />
      <Icon name="copy" size={14} color={color} />
      <Text style={[styles.label, { color }]}>
        {text(`${words}.copy`)}
        {shown && ` ${number}`}
      </Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  chip: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    minHeight: 32,
    maxWidth: '100%',
    paddingHorizontal: SPACING.md,
    paddingVertical: SPACING.xs,
    borderRadius: RADIUS.full,
  },
  pressed: { opacity: 0.75 },
  label: { flexShrink: 1, fontFamily: FONTS.bold, fontSize: 13 },
});

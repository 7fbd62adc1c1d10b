import { Pressable, StyleSheet, Text } from 'react-native';
import { FONTS, RADIUS, SPACING } from '@/config/theme';
import { text } from '@/i18n/text';
import { toast } from './feedback';
import { Icon } from './Icon';
import { TouchMargin } from './layout/TouchMargin';
import { copyToClipboard } from './values/share';

interface Props {
  /** Copied as it is: one of `copyableNumbers`. */
  number: string;
  /** Where its texts stand. */
  words: 'events:detail' | 'broadcasts:presentation';
  /** The chip says it too, where it doesn't stand beside it. */
  shown?: boolean;
  color: string;
  background: string;
}

/** Copies a number of a payment app or a telephone out of what somebody wrote. */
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

/*
 * Shows the notes of an event in a card, and below them a row of chips for the numbers that
 * copyableNumbers finds in the text. The notes stay whole and selectable; the chips come in
 * addition. All colours, and whether the card has a rule at its left or hangs tilted, come from
 * the notes part of the theme.
 */
import { StyleSheet, Text, View } from 'react-native';
import { FONTS, SPACING } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { CopyChip } from '@/kit/CopyChip';
import { copyableNumbers } from '@/kit/values/copyableNumbers';
import type { EventTheme } from '../styles';

/** What the organiser tells everybody, with a button for each number in it that may have to be typed elsewhere. */
export function EventNotes({ notes, theme: { notes: colors } }: { notes: string; theme: EventTheme }) {
  const { t } = useTranslation('events');
  // Worked out from the notes on each render, so the chips follow a changed text. Each number is
  // also the key of its chip, so the list may not hold the same one twice.
  const numbers = copyableNumbers(notes);
  return (
    <View
      style={[
        styles.card,
        { backgroundColor: colors.bg, borderColor: colors.border },
        colors.leftRule && styles.ruled,
        colors.tilt && styles.pinned,
      ]}
    >
      <Text role="heading" aria-level={2} style={[styles.head, { color: colors.head }]}>
        {t('detail.notesTitle')}
      </Text>
      <Text selectable style={[styles.text, { color: colors.text }]}>
        {notes}
      </Text>
      {numbers.length > 0 && (
        <View style={styles.numbers}>
          {numbers.map((number) => (
            <CopyChip
              shown
              key={number}
              number={number}
              words="events:detail"
              color={colors.copyText}
              background={colors.copyBg}
            />
          ))}
        </View>
      )}
    </View>
  );
}

/**
 * The order in the component counts, as later styles win. `ruled` takes the border away on all
 * sides but the left, where the more specific borderLeftWidth keeps 3. `pinned` adds a vertical
 * margin because a rotation doesn't change the layout: the tilted corners would otherwise reach
 * towards the neighbouring cards.
 */
const styles = StyleSheet.create({
  card: { gap: SPACING.sm, padding: SPACING.lg, borderRadius: 14, borderWidth: 1 },
  ruled: { borderWidth: 0, borderLeftWidth: 3, borderTopLeftRadius: 2, borderBottomLeftRadius: 2 },
  pinned: {
    marginVertical: SPACING.sm,
    borderRadius: 4,
    transform: [{ rotate: '-1.2deg' }],
    boxShadow: '0 6px 12px rgba(0, 0, 0, 0.35)',
  },
  head: { fontFamily: FONTS.bold, fontSize: 11, letterSpacing: 1, textTransform: 'uppercase' },
  text: { fontFamily: FONTS.regular, fontSize: 15, lineHeight: 22 },
  numbers: { flexDirection: 'row', flexWrap: 'wrap', gap: SPACING.sm },
});

/*
 * Lists the facts of an announcement in the fixed order of `KEY_FACTS`, each with its icon, and
 * skips those without text. Telephone numbers in a text are kept in one piece, and the first of
 * them gets a chip to copy it. Colours come from the theme of the style, which can also tilt the
 * card like a pinned note.
 */
import { Platform, StyleSheet, Text, View } from 'react-native';
import type { KeyFacts } from '@/api/broadcasts';
import { FONTS, SHADOWS, SPACING } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { CopyChip } from '@/kit/CopyChip';
import { Icon } from '@/kit/Icon';
import { letterRoom } from '@/kit/layout/letters';
import { copyableNumbers, splitAtNumbers } from '@/kit/values/copyableNumbers';
import { KEY_FACTS, type BroadcastTheme } from '../styles';

interface Props {
  facts: KeyFacts;
  /**
   * Only the `facts` part of the theme is used here.
   */
  theme: BroadcastTheme;
  /** With less padding, for within a letter. */
  flat?: boolean;
}

/** An announcement's key facts: when, where, what to do and whom to contact. */
export function KeyFactsCard({ facts, theme: { facts: colors }, flat = false }: Props) {
  const { t } = useTranslation('broadcasts');
  return (
    <View
      style={[
        styles.card,
        { backgroundColor: colors.bg, borderColor: colors.border },
        colors.tilt && styles.tilted,
        flat && styles.flat,
      ]}
    >
      <Text role="heading" aria-level={2} style={[styles.head, { color: colors.head }]}>
        {t('presentation.keyFactsTitle')}
      </Text>
      {KEY_FACTS.map(([fact, icon]) => {
        // An absent or empty fact gives no row. The card itself doesn't check whether any fact is
        // left: with none it would show just its heading, so callers check first, as `Letter` does
        // with `hasKeyFacts`.
        const text = facts[fact];
        if (!text) return null;
        // Takes the first number only; a text without one leaves `number` undefined and the row
        // without a chip. Further down, the parts of the split text at odd positions are treated
        // as the numbers: "Call ", "6123-4567", " now" has its number at 1. The `aria-label` names
        // the fact, which is otherwise told by the icon alone.
        const [number] = copyableNumbers(text);
        return (
          <View key={fact} style={styles.row}>
            <View style={[styles.fact, { flexBasis: letterRoom(150) }]}>
              <Icon name={icon} size={16} color={colors.icon} style={styles.icon} />
              <Text
                selectable
                aria-label={`${t(`presentation.facts.${fact}`)}: ${text}`}
                style={[styles.text, { color: colors.text }]}
              >
                {splitAtNumbers(text).map((part, at) =>
                  at % 2 ? (
                    <Text key={at} style={UNBROKEN}>
                      {part}
                    </Text>
                  ) : (
                    part
                  ),
                )}
              </Text>
            </View>
            {number && (
              <CopyChip
                number={number}
                words="broadcasts:presentation"
                color={colors.copyText}
                background={colors.copyBg}
              />
            )}
          </View>
        );
      })}
    </View>
  );
}

/** Keeps telephone numbers on one line: browsers would break them at the hyphen. */
const UNBROKEN = Platform.OS === 'web' && ({ display: 'inline-block' } as object);

/**
 * `flat` stands last in the style list, so its smaller padding wins over that of `card`. The
 * margin of `icon` centres its 16 on a first line of 22: where `letterRoom` returns 22 unchanged,
 * that is (22 - 16) / 2 = 3.
 */
const styles = StyleSheet.create({
  card: { gap: SPACING.md, padding: SPACING.lg, borderRadius: 14, borderWidth: 1 },
  flat: { padding: SPACING.md },
  tilted: { marginVertical: SPACING.sm, borderRadius: 4, transform: [{ rotate: '-1.2deg' }], ...SHADOWS.medium },
  head: { fontFamily: FONTS.extraBold, fontSize: 12, letterSpacing: 1.6, textTransform: 'uppercase' },
  // With large letters the chip goes below, before a number is broken in two.
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'flex-start', gap: SPACING.sm },
  fact: { flexGrow: 1, flexDirection: 'row', gap: SPACING.sm },
  icon: { marginTop: (letterRoom(22) - 16) / 2 }, // level with the first line
  text: { flex: 1, fontFamily: FONTS.medium, fontSize: 15, lineHeight: 22 },
});

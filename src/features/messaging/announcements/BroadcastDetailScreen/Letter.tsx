/*
 * Sets an announcement as a letter on a paper-coloured sheet: letterhead, title, key facts, text
 * and signature. Unlike the other heads it shows the `content` itself, so a screen that uses it
 * must not print the text again below. Key facts and text are left out when empty. Until the
 * display fonts are ready, the app's own fonts take their place.
 */
import { StyleSheet, Text, View } from 'react-native';
import { FONTS, SHADOWS, SPACING } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { BigTitle } from '@/kit/BigTitle';
import { EVENT_FONTS } from '@/kit/displayFonts';
import { lineLimit } from '@/kit/layout/letters';
import { BROADCAST_THEMES, hasKeyFacts } from '../styles';
import type { HeroProps } from './heroInfo';
import { KeyFactsCard } from './KeyFactsCard';

/**
 * Dark tone of the building's name, the title and the signature. These are fixed colours because
 * the sheet is light whatever the app's theme.
 */
const INK = '#1E2230';
/**
 * For the small print: the sender's role, and the name and date under the signature.
 */
const FAINT = '#7A6F5A';

/** The whole of an announcement in the style "official": a letter under the building's name, signed by its sender. */
export function Letter({ message, info, fontsReady }: HeroProps) {
  const { t } = useTranslation('broadcasts');
  // An urgent priority shows only in the line above the title, where the word for urgent replaces
  // the name of the style.
  const { title, content, keyFacts, priority } = message;
  // Chosen at each render, as `fontsReady` can change while the letter is open. That is why
  // `building` and `title` in the style sheet name no font. The signature makes the same choice
  // between `signatureFace` and `slanted`, which imitates the italic face with a slanted regular
  // one.
  const serif = { fontFamily: fontsReady ? EVENT_FONTS.serif : FONTS.bold };
  return (
    <View style={styles.sheet}>
      <View style={styles.rule} />
      <View style={styles.letterhead}>
        <Text numberOfLines={lineLimit(1)} style={[styles.building, serif]}>
          {info.buildingName || 'Telqa'}
        </Text>
        <Text style={styles.small}>{info.roleLabel}</Text>
      </View>
      <View style={styles.head}>
        <Text style={styles.kicker}>{t(priority === 'URGENT' ? 'badge.urgent' : 'presentation.styles.official')}</Text>
        <BigTitle role="heading" beside={2 * (SPACING.lg + SPACING.xl)} style={[styles.title, serif]}>
          {title}
        </BigTitle>
      </View>
      {hasKeyFacts(keyFacts) && <KeyFactsCard flat facts={keyFacts} theme={BROADCAST_THEMES.official} />}
      {!!content && (
        <Text selectable style={styles.content}>
          {content}
        </Text>
      )}
      <View>
        <Text style={[styles.signature, fontsReady ? styles.signatureFace : styles.slanted]}>
          {t('presentation.signature')}
        </Text>
        <Text style={styles.small}>
          {info.senderName} · {info.shortDate}
        </Text>
      </View>
    </View>
  );
}

/**
 * `rule` repeats the sheet's corner radius of 8 because the sheet doesn't clip its children;
 * square ends would stick out at the corners. It is positioned absolutely and so takes no part in
 * the `gap`. The title's `beside` is made from this sheet's margin (`lg`) and padding (`xl`),
 * counted for both sides, and has to follow when either changes.
 */
const styles = StyleSheet.create({
  sheet: {
    gap: SPACING.lg,
    marginTop: SPACING.lg,
    marginHorizontal: SPACING.lg,
    padding: SPACING.xl,
    borderRadius: 8,
    backgroundColor: '#FBF8F1',
    ...SHADOWS.large,
  },
  rule: {
    position: 'absolute',
    top: 0,
    left: 0,
    right: 0,
    height: 5,
    borderTopLeftRadius: 8,
    borderTopRightRadius: 8,
    backgroundColor: '#C9A96E',
  },
  letterhead: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: SPACING.md,
    paddingBottom: SPACING.md,
    borderBottomWidth: 1,
    borderBottomColor: '#D8CFBD',
  },
  building: { flexShrink: 1, fontSize: 15, letterSpacing: 0.5, color: INK, textTransform: 'uppercase' },
  small: { fontFamily: FONTS.medium, fontSize: 11, letterSpacing: 0.8, color: FAINT, textTransform: 'uppercase' },
  head: { gap: SPACING.xs },
  kicker: { fontFamily: FONTS.bold, fontSize: 11, letterSpacing: 2, color: '#8A6A1E', textTransform: 'uppercase' },
  title: { fontSize: 25, lineHeight: 31, color: INK },
  content: { fontFamily: FONTS.regular, fontSize: 15, lineHeight: 24, color: '#343A4A' },
  signature: { fontSize: 17, lineHeight: 26, color: INK },
  signatureFace: { fontFamily: EVENT_FONTS.serifItalic },
  slanted: { fontFamily: FONTS.regular, fontStyle: 'italic' },
});

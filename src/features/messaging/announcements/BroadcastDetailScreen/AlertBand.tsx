/*
 * Lays out the red head of an alert from top to bottom: warning line, title, sender with date, and
 * a tape of slanted stripes. The tape is positioned absolutely, so the band's bottom padding has
 * to keep its place free.
 */
import { StyleSheet, Text, View } from 'react-native';
import { FONTS, SPACING } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { BigTitle } from '@/kit/BigTitle';
import { Icon } from '@/kit/Icon';
import { TAPE_YELLOW } from '../styles';
import type { HeroProps } from './heroInfo';
import { TOP } from './heroParts';

/**
 * Colours of the 24 stripes: even positions are yellow and odd ones dark, so the tape starts
 * yellow and ends dark.
 */
const STRIPES = Array.from({ length: 24 }, (_, at) => (at % 2 ? '#1A1A1A' : TAPE_YELLOW));

/** The head of the style "alert": a red band over the whole width, with caution tape along its lower edge. */
export function AlertBand({ message, info }: HeroProps) {
  const { t } = useTranslation('broadcasts');
  return (
    <View style={styles.band}>
      <View style={styles.kicker}>
        <Icon name="triangle-alert" size={22} color="#FFFFFF" />
        <Text style={styles.important}>{t('presentation.important')}</Text>
      </View>
      <BigTitle role="heading" style={styles.title}>
        {message.title}
      </BigTitle>
      <Text style={styles.sender}>
        {info.senderName} · {info.dateLabel}
      </Text>
      <View style={styles.tape}>
        {STRIPES.map((backgroundColor, at) => (
          <View key={at} style={[styles.stripe, { backgroundColor }]} />
        ))}
      </View>
    </View>
  );
}

/**
 * `marginTop: -TOP` and the extra TOP in `paddingTop` belong together: the red reaches up by TOP
 * while the text stays where it was. The 9 in `paddingBottom` is the height of the tape. The tape
 * sticks out by 10 on both sides because the skew slants its ends; at 9 high each end shifts by
 * about 3, and the band's clipping hides the overhang.
 */
const styles = StyleSheet.create({
  band: {
    gap: SPACING.sm,
    marginTop: -TOP,
    padding: SPACING.lg,
    paddingTop: SPACING.lg + TOP,
    paddingBottom: SPACING.xl + 9,
    backgroundColor: '#C2322B',
    overflow: 'hidden',
  },
  kicker: { flexDirection: 'row', alignItems: 'center', gap: SPACING.sm },
  important: {
    fontFamily: FONTS.black,
    fontSize: 14,
    letterSpacing: 2.5,
    color: '#FFFFFF',
    textTransform: 'uppercase',
  },
  title: { fontFamily: FONTS.black, fontSize: 28, lineHeight: 32, color: '#FFFFFF' },
  sender: { fontFamily: FONTS.medium, fontSize: 13, lineHeight: 18, color: 'rgba(255, 255, 255, 0.85)' },
  tape: { position: 'absolute', left: -10, right: -10, bottom: 0, height: 9, flexDirection: 'row' },
  stripe: { flex: 1, transform: [{ skewX: '-35deg' }] },
});

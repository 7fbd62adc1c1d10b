/*
 * Draws the heading from top to bottom: a pill with the addressees, the warning of an alert, the
 * title with the subject under it, and a closing rule in two of the variants. The theme gives
 * colours, alignment and title font, while the variant switches parts on and adjusts them through
 * later entries in the style lists, which win over earlier ones. What comes from `scaled` shrinks
 * with the page's density; the pill and the warning keep their size.
 */
import { StyleSheet, View } from 'react-native';
import { FONTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import type { DensityStyles } from './density';
import { WarningIcon, WrenchIcon } from './ornaments';
import { SheetText } from './SheetText';
import type { SheetTheme, SheetVariant } from './themes';

interface Props {
  variant: SheetVariant;
  theme: SheetTheme;
  scaled: DensityStyles;
  /**
   * If it is missing, an empty text is drawn in its place.
   */
  subject?: string;
}

/** The sheet's heading: whom the notice is for, the large word "Comunicado", and the subject. */
export function Head({ variant, theme, scaled, subject = '' }: Props) {
  const { t } = useTranslation('components');
  // Up to 10 letters, as in "Comunicado", the size stays as scaled. A longer word on a maintenance
  // notice is held to 88: at full density 104 becomes 88, while at 0.8 the scaled 83 is already
  // smaller and stands.
  const heading = t('comunicado.heading'); // the English one is too long to fit beside the wrench at full size
  // Aligned to the left, the titles become a row across the full width in which the text takes the
  // room that the wrench leaves.
  const isLeft = theme.align === 'left';
  // These two variants have the subject in white; the others use the theme's accent.
  const onColor = variant === 'alert' || variant === 'celebration';
  const textAlign = theme.align;
  return (
    <View
      style={[scaled.head, variant === 'alert' && { marginTop: 26 }, { alignItems: isLeft ? 'flex-start' : 'center' }]}
    >
      <View
        style={[
          styles.pill,
          variant !== 'classic' && { borderWidth: 2 },
          variant === 'official' && { borderWidth: 0, paddingVertical: 0 },
          { backgroundColor: theme.kicker.bg, borderColor: theme.kicker.border },
        ]}
      >
        <SheetText
          style={[
            styles.pillText,
            variant !== 'classic' && { fontSize: 18, letterSpacing: 2.5 },
            { color: theme.kicker.text },
          ]}
        >
          {t('comunicado.forOwnersResidents')}
        </SheetText>
      </View>
      {variant === 'alert' && (
        <View style={styles.warning}>
          <WarningIcon color="#FFFFFF" size={56} />
          <SheetText style={styles.important}>{t('comunicado.important')}</SheetText>
        </View>
      )}
      <View style={[styles.titles, isLeft && styles.titleRow]}>
        <View style={isLeft && { flex: 1 }}>
          <SheetText
            style={[
              scaled.heading,
              variant === 'alert' && { marginTop: 4 },
              variant === 'maintenance' && heading.length > 10 && { fontSize: Math.min(scaled.heading.fontSize, 88) },
              {
                fontFamily: theme.titleFont,
                letterSpacing: variant === 'official' ? 0 : -2,
                color: theme.text,
                textAlign,
              },
            ]}
          >
            {heading}
          </SheetText>
          <SheetText
            style={[
              styles.subject,
              scaled.subject,
              variant === 'maintenance' && styles.largeSubject,
              { color: onColor ? '#FFFFFF' : theme.accent, textAlign },
            ]}
          >
            {subject.toUpperCase()}
          </SheetText>
        </View>
        {variant === 'maintenance' && <WrenchIcon color={theme.accent} />}
      </View>
      {variant === 'classic' && <View style={[styles.rule, scaled.rule]} />}
      {variant === 'celebration' && (
        <View style={[styles.rule, scaled.rule, { width: 420, height: 6, backgroundColor: theme.accent }]} />
      )}
    </View>
  );
}

/**
 * `largeSubject` is applied after `scaled.subject`, so its 40 holds at every density and just the
 * margin above the subject shrinks. `rule` has the classic look, and a celebration overrides its
 * width, height and colour.
 */
const styles = StyleSheet.create({
  pill: { borderRadius: 100, borderWidth: 1, paddingVertical: 9, paddingHorizontal: 22 },
  pillText: { fontFamily: FONTS.extraBold, fontSize: 15, letterSpacing: 3 },
  warning: { flexDirection: 'row', alignItems: 'center', gap: 18, marginTop: 22 },
  important: { fontFamily: FONTS.black, fontSize: 50, letterSpacing: 1, color: '#FFFFFF' },
  titles: { alignItems: 'center' },
  titleRow: { flexDirection: 'row', alignSelf: 'stretch', gap: 20 },
  subject: { fontFamily: FONTS.extraBold, letterSpacing: 4 },
  largeSubject: { fontFamily: FONTS.black, fontSize: 40, letterSpacing: 1.5 },
  rule: { width: 120, height: 4, borderRadius: 4, backgroundColor: '#C9A24B' },
});

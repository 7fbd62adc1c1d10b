/*
 * Draws the row that says who is writing. The building's mark and name stand on the left; company,
 * place and day stand on the right beside the company's mark. Each mark is a logo if there is one
 * and otherwise initials, with a crest for an official notice whose building has no logo. Sizes
 * come from one of two style sheets, `classic` or `bold`, and colours from the theme. In an alert
 * the row sits inside the coloured band, which supplies the side margins, so the row adds none
 * there.
 */
import { Image, StyleSheet, View, type TextProps } from 'react-native';
import { FONTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Crest } from './ornaments';
import { SheetText } from './SheetText';
import type { SheetTheme, SheetVariant } from './themes';
import { initials } from './words';

/** The page's left and right margin. */
export const SIDE = 62;

/**
 * Everything may be missing. Without a building name a translated fallback is shown, without a
 * place "Panamá", and without a date nothing. The company's mark is left out if there is neither a
 * company name nor a logo.
 */
export interface Letterhead {
  building?: string;
  company?: string;
  place?: string;
  dateLabel?: string;
  buildingLogo?: string | null;
  companyLogo?: string | null;
}

interface Props extends Letterhead {
  variant: SheetVariant;
  theme: SheetTheme;
}

/** Who writes: the building on the left, its administration company, place and day on the right. */
export function SheetLetterhead({
  variant,
  theme,
  building,
  company,
  place,
  dateLabel,
  buildingLogo,
  companyLogo,
}: Props) {
  const { t } = useTranslation('components');
  const { logo } = theme;
  // Both sheets must have the same names (`mark`, `name`, `administration`, `meta`), since either
  // may be read here.
  const look = variant === 'classic' ? classic : bold;
  // An empty place counts as missing too. Place "" with the day "lunes" gives "Panamá · lunes";
  // without a day the filter drops the gap and no dot is left hanging. Capitals are applied when
  // it is drawn.
  const meta = [place || 'Panamá', dateLabel].filter(Boolean).join(' · ');
  return (
    <View
      style={[styles.row, variant === 'alert' ? styles.inBand : [styles.onPage, { borderBottomColor: theme.line }]]}
    >
      <View style={styles.building}>
        {variant === 'official' && !buildingLogo ? (
          <Crest text={initials(building)} color={logo.text} />
        ) : (
          <View style={[styles.mark, look.mark, { backgroundColor: logo.bg, borderColor: logo.border }]}>
            <Logo uri={buildingLogo} name={building} color={logo.text} fontSize={34} />
          </View>
        )}
        {variant !== 'classic' && <View style={[styles.rule, { backgroundColor: logo.text }]} />}
        <View style={styles.names}>
          <Name style={[look.name, { color: theme.text }]}>{building || t('comunicado.buildingFallback')}</Name>
          <SheetText style={[look.administration, { color: theme.muted }]}>{t('comunicado.administration')}</SheetText>
        </View>
      </View>
      <View style={styles.company}>
        <View style={styles.right}>
          {!!company && <Name style={[styles.companyName, { color: theme.text }]}>{company}</Name>}
          <SheetText style={[look.meta, { color: variant === 'classic' ? theme.muted : theme.text }]}>
            {meta.toUpperCase()}
          </SheetText>
        </View>
        {(!!company || !!companyLogo) && (
          <View style={[styles.companyMark, { borderColor: theme.line }]}>
            <Logo uri={companyLogo} name={company} color={logo.text} fontSize={24} />
          </View>
        )}
      </View>
    </View>
  );
}

/**
 * A name on one line. Pictures taken in a browser have slightly wider letters than the screen: without the blank at the
 * end, a name that just fits the screen would end in dots.
 */
const Name = ({ children, style }: { children: string; style: TextProps['style'] }) => (
  <SheetText numberOfLines={1} style={style}>
    {`${children}\u00a0`}
  </SheetText>
);

interface LogoProps {
  uri?: string | null;
  name?: string;
  color: string;
  fontSize: number;
}

/**
 * An empty `uri` is treated like a missing one and gives the initials. `contain` shows the whole
 * logo in its proportions, whatever its shape.
 */
const Logo = ({ uri, name, color, fontSize }: LogoProps) =>
  uri ? (
    <Image source={{ uri }} resizeMode="contain" style={styles.logo} />
  ) : (
    <SheetText style={{ fontFamily: FONTS.black, fontSize, color }}>{initials(name)}</SheetText>
  );

/**
 * The company's side doesn't shrink, so a long building name is what gets cut. The right side
 * takes at most 530: texts of 420, a mark of 74 and margins of 16 and 20. Of the 956 between the
 * page's margins, that leaves the building at least 426. In the band the bottom border is made
 * transparent rather than removed, so it still takes up its width.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingBottom: 30,
    borderBottomWidth: 1,
  },
  onPage: { marginHorizontal: SIDE },
  inBand: { paddingBottom: 6, borderBottomColor: 'transparent' },
  building: { flexDirection: 'row', alignItems: 'center', flexShrink: 1 },
  mark: { width: 76, height: 76, marginRight: 18, alignItems: 'center', justifyContent: 'center', overflow: 'hidden' },
  rule: { width: 2, height: 70, marginRight: 22, opacity: 0.7 },
  names: { flexShrink: 1 },
  company: { flexDirection: 'row', alignItems: 'center', flexShrink: 0, marginLeft: 20 },
  right: { alignItems: 'flex-end', maxWidth: 420 },
  // Lets the blank at the name's end reach over the edge.
  companyName: { maxWidth: '110%', marginRight: -4, fontFamily: FONTS.extraBold, fontSize: 15 },
  companyMark: {
    width: 74,
    height: 74,
    marginLeft: 16,
    alignItems: 'center',
    justifyContent: 'center',
    overflow: 'hidden',
    borderWidth: 1,
    borderRadius: 16,
    backgroundColor: 'rgba(223,194,145,0.06)',
  },
  logo: { width: '100%', height: '100%' },
});

/** The classic notice is written smaller than the others. */
const classic = StyleSheet.create({
  mark: { borderWidth: 1, borderRadius: 18 },
  name: { fontFamily: FONTS.extraBold, fontSize: 27 },
  administration: { fontFamily: FONTS.bold, fontSize: 13, letterSpacing: 2.5, marginTop: 4 },
  meta: { fontFamily: FONTS.semiBold, fontSize: 13, letterSpacing: 1.4, marginTop: 6 },
});
/**
 * For every variant except the classic one.
 */
const bold = StyleSheet.create({
  mark: { borderWidth: 3, borderRadius: 16 },
  name: { fontFamily: FONTS.extraBold, fontSize: 31 },
  administration: { fontFamily: FONTS.medium, fontSize: 22, letterSpacing: 0.2, marginTop: 2 },
  meta: { fontFamily: FONTS.bold, fontSize: 20, letterSpacing: 0.6, marginTop: 6 },
});

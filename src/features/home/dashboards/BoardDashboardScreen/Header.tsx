/*
 * Heads the board's dashboard with the logo, the building's name and the user's name. When the
 * screen is a tab, it adds the screen's title above the building and a selector at the end of the
 * row.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { User } from '@/api/records';
import { fullNameOf, recordOf } from '@/api/refs';
import { COLORS, FONTS, SPACING, TEXTS, TYPOGRAPHY } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import BrandLogo from '@/kit/BrandLogo';
import { lineLimit } from '@/kit/layout/letters';
import { HeaderMotif, PropertySelector } from '../../PropertySelector';

/** `isTab`: no header bar names the screen then, and there is no home screen on which to switch buildings. */
export function Header({ user, isTab }: { user: User; isTab: boolean }) {
  const { t } = useTranslation('board');
  // `||` rather than `??` lets the screen's title stand in for an empty building name as well as a
  // missing one, so the heading keeps a text.
  return (
    <View style={styles.header}>
      <HeaderMotif />
      <BrandLogo size={44} />
      <View style={styles.texts}>
        {isTab && <Text style={styles.eyebrow}>{t('title')}</Text>}
        <Text role="heading" numberOfLines={lineLimit(2)} style={styles.title}>
          {recordOf(user.propertyId)?.name || t('title')}
        </Text>
        <Text numberOfLines={lineLimit(1)} style={styles.person}>
          {fullNameOf(user)}
        </Text>
      </View>
      {isTab && <PropertySelector />}
    </View>
  );
}

/**
 * `texts` takes the width between the logo and the selector, so long names wrap or are cut there.
 */
const styles = StyleSheet.create({
  header: { flexDirection: 'row', alignItems: 'center', gap: SPACING.md },
  texts: { flex: 1 },
  eyebrow: {
    ...TYPOGRAPHY.caption,
    fontFamily: FONTS.semiBold,
    letterSpacing: 0.8,
    color: COLORS.textAccent,
    textTransform: 'uppercase',
  },
  title: { ...TYPOGRAPHY.h3, color: COLORS.text },
  person: TEXTS.small,
});

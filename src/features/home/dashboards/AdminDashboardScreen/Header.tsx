/*
 * Draws the top of the administration's dashboard from the user it is given: the building with its
 * selector, a greeting, the user's name and the role. It keeps no state; the greeting follows the
 * clock at the moment of rendering, so it changes only when the header renders again.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { User } from '@/api/records';
import { fullNameOf, recordOf, roleOf } from '@/api/refs';
import { COLORS, FONTS, SPACING, TEXTS, TYPOGRAPHY } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Badge } from '@/kit/Badge';
import BrandLogo from '@/kit/BrandLogo';
import { getRoleLabel } from '@/kit/values/status';
import { HeaderMotif, PropertySelector } from '../../PropertySelector';

/**
 * Reads a clock hour from 0 to 23: 11 gives morning, 12 and 18 give afternoon, 19 gives evening.
 * The result becomes the last part of a text key, so each word needs its own entry under
 * `dashboard.greeting`.
 */
const greetingAt = (hour: number) => (hour < 12 ? 'morning' : hour < 19 ? 'afternoon' : 'evening');

export function Header({ user }: { user: User }) {
  const { t } = useTranslation('adminUsers');
  // A user without a resolvable building leaves the name empty, yet its `flex: 1` still holds the
  // row open. An empty role label falls back to a general text, so the badge is never blank for
  // want of a label.
  return (
    <View>
      <HeaderMotif />
      <View style={styles.top}>
        <BrandLogo size={48} rounded={12} />
        <Text style={styles.building}>{recordOf(user.propertyId)?.name}</Text>
        <PropertySelector />
      </View>
      <Text style={styles.greeting}>{t(`dashboard.greeting.${greetingAt(new Date().getHours())}`)}</Text>
      <Text role="heading" style={styles.name}>
        {fullNameOf(user)}
      </Text>
      <Badge text={getRoleLabel(roleOf(user)) || t('dashboard.roleFallback')} style={styles.role} />
    </View>
  );
}

const styles = StyleSheet.create({
  top: { flexDirection: 'row', alignItems: 'center', gap: SPACING.md, marginBottom: SPACING.md },
  building: {
    ...TYPOGRAPHY.label,
    fontFamily: FONTS.semiBold,
    color: COLORS.textAccent,
    textTransform: 'uppercase',
    flex: 1,
  },
  greeting: TEXTS.small,
  name: { ...TYPOGRAPHY.h2, color: COLORS.text },
  role: { marginTop: SPACING.sm },
});

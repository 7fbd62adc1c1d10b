/*
 * Draws the top of the home screen from the signed-in user: logo, building and unit beside the
 * property selector, then the full name and the badges.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { User } from '@/api/records';
import { fullNameOf, recordOf, roleOf } from '@/api/refs';
import { COLORS, FONTS, SPACING, TEXTS, TYPOGRAPHY } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Badge } from '@/kit/Badge';
import BrandLogo from '@/kit/BrandLogo';
import { getRoleLabel } from '@/kit/values/status';
import { formatUnit } from '@/kit/values/units';
import { HeaderMotif, PropertySelector } from '../PropertySelector';

/** The building, unit and role that the person is signed in with. */
export function HomeHeader({ user }: { user: User }) {
  // Without a role the badge says what it says for 'RESIDENT'. Being on the board adds a second
  // badge and doesn't replace the role.
  const { t } = useTranslation('home');
  const building = recordOf(user.propertyId)?.name;
  // Building and unit are each left out when there is nothing to show. The `!!` below matters for
  // an empty string, which would otherwise land in the `View` outside a `Text`.
  const unit = formatUnit(user.unitId);
  return (
    <View style={styles.header}>
      <HeaderMotif />
      <View style={styles.top}>
        <BrandLogo size={48} rounded={12} />
        <View style={styles.place}>
          {!!building && <Text style={styles.building}>{building}</Text>}
          {!!unit && <Text style={styles.unit}>{unit}</Text>}
        </View>
        <PropertySelector />
      </View>
      <Text role="heading" style={styles.name}>
        {fullNameOf(user)}
      </Text>
      <View style={styles.badges}>
        <Badge text={getRoleLabel(roleOf(user) || 'RESIDENT')} size="small" />
        {user.isBoardMember && <Badge text={t('juntaTag')} variant="accent" size="small" />}
      </View>
    </View>
  );
}

/**
 * `place` fills the row even when it is empty, which keeps the selector at the far edge.
 */
const styles = StyleSheet.create({
  header: { gap: SPACING.sm },
  top: { flexDirection: 'row', alignItems: 'center', gap: SPACING.md },
  place: { flex: 1 },
  building: { ...TYPOGRAPHY.label, fontFamily: FONTS.semiBold, color: COLORS.textAccent, textTransform: 'uppercase' },
  unit: TEXTS.small,
  name: { ...TYPOGRAPHY.h2, color: COLORS.text },
  badges: { flexDirection: 'row', gap: SPACING.sm },
});

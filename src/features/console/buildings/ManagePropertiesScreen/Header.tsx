/*
 * Shows the head of the operator's list of buildings: logo, service name, the signed-in person
 * with a role badge, and a button to the services. It takes no props: the person comes from the
 * session and the navigation from the surrounding navigator, so it has to be rendered inside one.
 * The button opens `ServicesList` with `promoOnly` set.
 */
import { StyleSheet, Text, View } from 'react-native';
import { useNavigation } from '@react-navigation/native';
import { fullNameOf } from '@/api/refs';
import { COLORS, FONTS, SPACING, TYPOGRAPHY } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Badge } from '@/kit/Badge';
import BrandLogo from '@/kit/BrandLogo';
import { Button } from '@/kit/Button';
import { getRoleLabel } from '@/kit/values/status';
import { useAuth } from '@/session/session';

/** The operator's own home: the service, who is signed in, and what all buildings see. */
export function Header() {
  const { t } = useTranslation('superadmin');
  // `user` may be missing, so the role is read with `?.`, and the badge falls back to a fixed text
  // when no label comes out.
  const { user } = useAuth();
  const navigation = useNavigation();
  return (
    <View style={styles.header}>
      <BrandLogo size={44} />
      <View style={styles.texts}>
        <Text role="heading" style={styles.brand}>
          {t('manageProperties.appName')}
        </Text>
        <View style={styles.person}>
          <Text style={styles.name}>{fullNameOf(user)}</Text>
          <Badge size="small" text={getRoleLabel(user?.role) || t('manageProperties.roleFallback')} />
        </View>
      </View>
      <Button
        title={t('manageProperties.promoServices')}
        icon="megaphone"
        variant="outline"
        size="small"
        onPress={() => navigation.navigate('ServicesList', { promoOnly: true })}
      />
    </View>
  );
}

/**
 * `texts` starts at 200 wide and may grow or shrink; when logo, texts and button don't fit side by
 * side, `flexWrap` moves what is left over to the next line.
 */
const styles = StyleSheet.create({
  header: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: SPACING.md },
  texts: { flexGrow: 1, flexShrink: 1, flexBasis: 200, gap: SPACING.xs },
  brand: {
    ...TYPOGRAPHY.label,
    fontFamily: FONTS.bold,
    letterSpacing: 2,
    color: COLORS.textAccent,
    textTransform: 'uppercase',
  },
  person: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: SPACING.sm, rowGap: SPACING.xs },
  name: { ...TYPOGRAPHY.bodyLg, fontFamily: FONTS.semiBold, color: COLORS.text },
});

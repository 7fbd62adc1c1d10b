/*
 * Draws one pressable strip from the loaded invitations, or nothing when the list is empty. A
 * single invitation is described by role and place; with two or more, the title carries the number
 * and the subtitle stays general. The strip knows no route: a press goes to the caller's
 * `onPress`.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { COLORS, FONTS, RADIUS, SPACING, TYPOGRAPHY } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Icon } from '@/kit/Icon';
import { IconTile } from '@/kit/IconTile';
import type { HomeLoads } from './loads';

/** One banner for all units that the person is invited to join. */
export function InvitationBanner({ load, onPress }: { load: HomeLoads['invitations']; onPress: () => void }) {
  const { t } = useTranslation('home');
  // `others` is empty for exactly one invitation, which picks the singular texts. With three
  // invitations it holds two, so the title counts `load.data.length` and says 3.
  const [first, ...others] = load.data;
  if (!first) return null;

  // `||` rather than `??`, so an empty unit label also falls back to the property's name. With
  // neither, `where` is left empty.
  const place = first.unitLabel || first.property?.name;
  const one = () =>
    t('invite.subtitleOne', {
      role: t(first.isTenant ? 'invite.asTenant' : 'invite.asResident'),
      where: place ? t('invite.wherePrefix', { place }) : '',
    });
  return (
    <Pressable role="button" onPress={onPress} style={({ pressed }) => [styles.banner, pressed && styles.pressed]}>
      <IconTile icon="user-plus" color={COLORS.onAccent} size={40} round />
      <View style={styles.texts}>
        <Text style={styles.title}>
          {others.length ? t('invite.titleMany', { count: load.data.length }) : t('invite.titleOne')}
        </Text>
        <Text style={styles.subtitle}>{others.length ? t('invite.subtitleMany') : one()}</Text>
      </View>
      <Icon name="chevron-right" size={20} color={COLORS.onAccent} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  banner: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: SPACING.md,
    padding: SPACING.md,
    borderRadius: RADIUS.lg,
    backgroundColor: COLORS.accent,
  },
  pressed: { backgroundColor: COLORS.accentPressed },
  texts: { flex: 1 },
  title: { ...TYPOGRAPHY.body, fontFamily: FONTS.semiBold, color: COLORS.onAccent },
  subtitle: { ...TYPOGRAPHY.bodySm, color: COLORS.onAccent },
});

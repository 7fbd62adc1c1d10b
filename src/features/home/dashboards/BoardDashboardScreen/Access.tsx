import { Pressable, StyleSheet, Text, View } from 'react-native';
import { COLORS, FONTS, RADIUS, SPACING, TYPOGRAPHY } from '../../../../config/theme';
import { useTranslation } from '../../../../i18n/text';
import { Icon } from '../../../../kit/Icon';
import type { Navigation } from '../../featureCards';
import { SectionTitle } from '../../HomeScreen/Widget';
import { openRoute } from '../target';
import { BOARD_ACCESS_GROUPS } from './access';

interface Props {
  /** False for owners who sit on the board. */
  full: boolean;
  navigation: Navigation;
  width: `${number}%`;
}

export function Access({ full, navigation, width }: Props) {
  const { t } = useTranslation('board');
  const groups = BOARD_ACCESS_GROUPS.map(({ key, tiles }) => ({
    key,
    tiles: tiles.filter(({ ownerBoard }) => full || ownerBoard),
  }));
  return (
    <View style={styles.section}>
      <SectionTitle title={t('sections.access')} />
      {groups.map(
        ({ key, tiles }) =>
          tiles.length > 0 && (
            <View key={key} style={styles.group}>
              <Text role="heading" aria-level={3} style={styles.title}>
                {t(`accessGroups.${key}`)}
              </Text>
              <View style={styles.tiles}>
                {tiles.map(({ key, icon, route, params }) => (
                  <Pressable
                    key={key}
                    role="button"
                    aria-label={t(`access.${key}`)}
                    testID={`access-${key}`}
                    onPress={() => openRoute(navigation, route, params)}
                    style={({ pressed }) => [styles.tile, { flexBasis: width }, pressed && styles.pressed]}
                  >
                    <View style={styles.square}>
                      <Icon name={icon} size={20} color={COLORS.accent} />
                    </View>
                    <Text style={styles.label}>{t(`access.${key}`)}</Text>
                  </Pressable>
                ))}
              </View>
            </View>
          ),
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  section: { gap: SPACING.lg },
  group: { gap: SPACING.sm },
  title: { ...TYPOGRAPHY.label, fontFamily: FONTS.semiBold, color: COLORS.text },
  tiles: { flexDirection: 'row', flexWrap: 'wrap', gap: SPACING.md },
  tile: {
    flexGrow: 1,
    gap: SPACING.sm,
    padding: SPACING.md,
    borderRadius: RADIUS.lg,
    borderWidth: 1,
    borderColor: COLORS.border,
    backgroundColor: COLORS.surface,
  },
  pressed: { backgroundColor: COLORS.surfaceLight },
  square: {
    width: 36,
    height: 36,
    borderRadius: RADIUS.md,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: COLORS.accentSubtle,
  },
  label: { ...TYPOGRAPHY.bodySm, fontFamily: FONTS.medium, color: COLORS.text },
});

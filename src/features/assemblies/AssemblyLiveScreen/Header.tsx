/*
 * Provides a two-line title and a leave button for a navigation header, with letters that keep
 * about the same size whatever the system's font scale is. steady divides a size by that scale,
 * and Text multiplies it again when drawing: at a scale of 1.5, 15 becomes 10 and is drawn as 15.
 * The styles are built when the module loads, so the scale read at that moment is the one that
 * counts.
 */
import { PixelRatio, Pressable, StyleSheet, Text } from 'react-native';
import { COLORS, FONTS } from '../../../config/theme';
import { useTranslation } from '../../../i18n/text';
import { Icon } from '../../../kit/Icon';

/** The same with the system's large letters, like the other headers. */
const steady = (size: number) => Math.round(size / PixelRatio.getFontScale());

/** Assemblies have long names: two lines hold them. */
export const HeaderTitle = ({ children }: { children: string }) => (
  <Text role="heading" numberOfLines={2} style={styles.title}>
    {children}
  </Text>
);

export function LeaveButton({ busy, onPress }: { busy: boolean; onPress: () => void }) {
  const { t } = useTranslation('assemblies');
  // A busy button looks the same as a pressed one, and takes no further presses until busy is
  // false again.
  return (
    <Pressable
      role="button"
      aria-label={t('live.leaveA11y')}
      aria-disabled={busy}
      disabled={busy}
      onPress={onPress}
      style={({ pressed }) => [styles.leave, (pressed || busy) && styles.faint]}
    >
      <Icon name="log-out" size={20} color={COLORS.danger} />
      <Text style={styles.leaveText}>{t('live.leave')}</Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  title: {
    maxWidth: 250,
    fontFamily: FONTS.semiBold,
    fontSize: steady(15),
    lineHeight: steady(20),
    color: COLORS.text,
    textAlign: 'center',
  },
  leave: { alignItems: 'center', justifyContent: 'center', minWidth: 52, minHeight: 48 },
  faint: { opacity: 0.5 },
  leaveText: { fontFamily: FONTS.semiBold, fontSize: steady(12), lineHeight: steady(16), color: COLORS.danger },
});

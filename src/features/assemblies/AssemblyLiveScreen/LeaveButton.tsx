/*
 * Draws the header's button for leaving an assembly, an icon over a short word, and leaves the
 * request and its busy state to the caller.
 */
import { Pressable, StyleSheet, Text } from 'react-native';
import { COLORS, FONTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Icon } from '@/kit/Icon';
import { steady } from '@/kit/layout/letters';

export function LeaveButton({ busy, onPress }: { busy: boolean; onPress: () => void }) {
  const { t } = useTranslation('assemblies');
  // While busy, presses are ignored, so that a second request cannot start from here during the
  // first. The state is also told to screen readers, for whom the fading means nothing.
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

/**
 * The minimum width and height keep the area to press large although the icon and the word are
 * small.
 */
const styles = StyleSheet.create({
  leave: { alignItems: 'center', justifyContent: 'center', minWidth: 52, minHeight: 48 },
  faint: { opacity: 0.5 },
  leaveText: { fontFamily: FONTS.semiBold, fontSize: steady(12), lineHeight: steady(16), color: COLORS.danger },
});

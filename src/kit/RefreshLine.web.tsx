import { ActivityIndicator, Pressable, StyleSheet, Text } from 'react-native';
import { COLORS, SPACING, TYPOGRAPHY } from '../config/theme';
import { useTranslation } from '../i18n/text';
import { Icon } from './Icon';
import type { Refresher } from './refresh';

/** The mouse's twin of pull to refresh, at the top of what scrolls. */
export function RefreshLine({ control }: { control?: Refresher }) {
  const { t } = useTranslation();
  if (!control) return null;
  const { refreshing, onRefresh } = control.props;
  return (
    <Pressable
      role="button"
      aria-busy={refreshing}
      disabled={refreshing}
      onPress={() => onRefresh?.()}
      style={({ pressed }) => [styles.line, pressed && styles.pressed]}
    >
      <Text style={styles.text}>{t('states.refresh')}</Text>
      {refreshing ? (
        <ActivityIndicator size={14} color={COLORS.textTertiary} />
      ) : (
        <Icon name="refresh-cw" size={14} color={COLORS.textTertiary} />
      )}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  line: {
    flexDirection: 'row',
    alignSelf: 'flex-end',
    alignItems: 'center',
    gap: SPACING.xs,
    minHeight: 44,
    paddingHorizontal: SPACING.sm,
    // Its touch area may lie over the padding around it: the line itself stays slim.
    marginVertical: -SPACING.sm,
  },
  pressed: { opacity: 0.6 },
  text: { ...TYPOGRAPHY.caption, color: COLORS.textTertiary },
});

import { ActivityIndicator, Pressable, StyleSheet, Text, type StyleProp, type ViewStyle } from 'react-native';
import { COLORS, SPACING, TYPOGRAPHY } from '../config/theme';
import { useTranslation } from '../i18n/text';
import { Icon } from './Icon';
import type { Refresher } from './refresh';

interface Props {
  control?: Refresher;
  style?: StyleProp<ViewStyle>;
}

/** For what scrolls: makes the margin above it wide enough to press on. */
export const aboveContent = { marginTop: SPACING.sm };

/** The mouse's twin of pull to refresh. It lies in the margin above the content, so that it hardly takes any room. */
export function RefreshLine({ control, style }: Props) {
  const { t } = useTranslation();
  if (!control) return null;
  const { refreshing, onRefresh } = control.props;
  return (
    <Pressable
      role="button"
      aria-busy={refreshing}
      disabled={refreshing}
      onPress={() => onRefresh?.()}
      style={({ pressed }) => [styles.line, style, pressed && styles.pressed]}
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
    position: 'absolute',
    top: -SPACING.sm,
    right: SPACING.lg,
    flexDirection: 'row',
    alignItems: 'center',
    gap: SPACING.xs,
    height: SPACING.lg + SPACING.sm,
  },
  pressed: { opacity: 0.6 },
  text: { ...TYPOGRAPHY.caption, color: COLORS.textTertiary },
});

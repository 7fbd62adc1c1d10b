import { ActivityIndicator, Pressable, StyleSheet, Text, type StyleProp, type ViewStyle } from 'react-native';
import { SPACING, TYPOGRAPHY } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Icon } from '../Icon';
import type { Refresher } from './refresh';

interface Props {
  control?: Refresher;
  style?: StyleProp<ViewStyle>;
}

const HEIGHT = 44;
const PADDING = SPACING.lg; // of the content

/** For the scrolled content: makes room for the button above it. */
export const aboveContent = { marginTop: HEIGHT - PADDING };

/** A button that does what pull to refresh does on phones, in a line of its own above the content. */
export function RefreshLine({ control, style }: Props) {
  const { t } = useTranslation();
  if (!control) return null;
  const { refreshing, onRefresh, titleColor: color } = control.props;
  return (
    <Pressable
      role="button"
      aria-busy={refreshing}
      disabled={refreshing}
      onPress={() => onRefresh?.()}
      style={({ pressed }) => [styles.line, style, pressed && styles.pressed]}
    >
      <Text style={[styles.text, { color }]}>{t('states.refresh')}</Text>
      {refreshing ? (
        <ActivityIndicator size={16} color={color as string} />
      ) : (
        <Icon name="refresh-cw" size={16} color={color as string} />
      )}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  line: {
    position: 'absolute',
    zIndex: 1, // also above a header that extends behind it
    top: PADDING - HEIGHT,
    right: 0,
    flexDirection: 'row',
    alignItems: 'center',
    gap: SPACING.xs,
    height: HEIGHT,
    paddingHorizontal: PADDING,
  },
  pressed: { opacity: 0.6 },
  text: TYPOGRAPHY.bodySm,
});

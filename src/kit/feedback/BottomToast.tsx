/*
 * Draws the current toast as a card near the bottom of the screen, above both the safe area and
 * whatever height the caller reserves with `floor`. The toast passes through `useFade`, which
 * returns the one to draw and its opacity; its variant then picks colour, icon and how it is
 * announced. A press on the card calls `hideToast`.
 */
import { Animated, Pressable, StyleSheet, Text } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { COLORS, FONTS, RADIUS, SHADOWS, SPACING } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Icon } from '../Icon';
import { KeyboardStickyView } from '../layout/keyboard';
import { lineLimit } from '../layout/letters';
import { hideToast } from './shown';
import { toastBottomOffset, type ToastRecord } from './toast';
import { useFade } from './useFade';

/**
 * An error is assertive, so a screen reader may interrupt itself to say it; the others wait for a
 * pause.
 */
const VARIANTS = {
  success: { color: COLORS.success, icon: 'circle-check', role: 'text', live: 'polite' },
  error: { color: COLORS.danger, icon: 'circle-alert', role: 'alert', live: 'assertive' },
  info: { color: COLORS.info, icon: 'info', role: 'text', live: 'polite' },
} as const;

/**
 * `floor` is a height in layout units measured from the bottom. The larger distance wins: if the
 * safe area asks for 40 and `floor` plus its gap comes to 90, the toast sits at 90.
 */
export function BottomToast({ toast: current, floor }: { toast: ToastRecord | null; floor: number }) {
  const { bottom } = useSafeAreaInsets();
  const { t } = useTranslation('common');
  // Below, `toast` is what the fade returns, not the prop, so text and opacity belong together.
  const { value: toast, opacity } = useFade(current, 180);
  // The live region is rendered without a toast too and needs a politeness then, hence the
  // fallback to `info`.
  const { color, icon, role, live } = VARIANTS[toast?.variant ?? 'info'];

  return (
    // Always rendered: browsers only speak what is added to a live region that was there before. It moves with the
    // keyboard, for people who are typing.
    <KeyboardStickyView
      aria-live={live}
      style={[styles.area, { bottom: Math.max(toastBottomOffset(bottom), floor + SPACING.sm) }]}
    >
      {toast && (
        <Animated.View style={[styles.frame, { opacity }]}>
          <Pressable
            onPress={hideToast}
            style={[styles.card, { borderLeftColor: color }]}
            accessibilityRole={role}
            accessibilityLabel={`${t(`toast.${toast.variant}`)}: ${toast.message}`}
            accessibilityHint={t('toast.dismiss')}
          >
            <Icon name={icon} size={20} color={color} />
            <Text style={styles.message} numberOfLines={lineLimit(6)}>
              {toast.message}
            </Text>
          </Pressable>
        </Animated.View>
      )}
    </KeyboardStickyView>
  );
}

/**
 * The area spans the width, so `box-none` lets touches beside the card reach the screen beneath.
 * Android orders overlapping views by `elevation` as well as `zIndex`, so both are set.
 */
const styles = StyleSheet.create({
  area: {
    position: 'absolute',
    left: SPACING.lg,
    right: SPACING.lg,
    alignItems: 'center',
    zIndex: 9998,
    elevation: 24,
    pointerEvents: 'box-none',
  },
  frame: { width: '100%', maxWidth: 480 },
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: SPACING.md,
    padding: SPACING.lg,
    minHeight: 52,
    borderRadius: RADIUS.md,
    borderLeftWidth: 4,
    backgroundColor: COLORS.surfaceLight,
    ...SHADOWS.large,
  },
  message: { flex: 1, minWidth: 0, color: COLORS.text, fontFamily: FONTS.medium, fontSize: 14, lineHeight: 20 },
});

/*
 * Draws the banner record it is given in a strip near the top of the screen, faded in and out. The
 * record comes from the shared store in `shown`, by way of `ToastArea`. A press goes back there
 * through `hideBanner`, which puts up the next waiting banner or leaves none, and that result
 * returns as the new prop.
 */
import { Animated, Pressable, StyleSheet, Text, View } from 'react-native';
import { COLORS, FONTS, RADIUS, SHADOWS, SPACING } from '@/config/theme';
import { Icon } from '../Icon';
import { lineLimit } from '../layout/letters';
import { useDoubleTapGuard } from '../useDoubleTapGuard';
import { hideBanner, type BannerRecord } from './shown';
import { useFade } from './useFade';

/** The banner at the top of the screen, for live notices. */
export function TopBanner({ banner: current }: { banner: BannerRecord | null }) {
  // `banner` can outlive `current`: when that turns null, the old text stays for the 200 ms of
  // fading out. A new record replaces it at once, and the opacity starts again from 0.
  const { value: banner, opacity } = useFade(current, 220, 200);
  const press = useDoubleTapGuard(current); // the second touch of a double tap would close the next banner, unread
  return (
    // Always rendered, for the same reason as the `BottomToast`.
    <View aria-live="polite" style={styles.area}>
      {banner && (
        <Animated.View style={[styles.frame, { opacity }]}>
          <Pressable onPress={press(hideBanner)} style={styles.card} accessibilityRole="text">
            <Icon name="bell" size={20} color={COLORS.accent} />
            <View style={styles.texts}>
              <Text style={styles.title} numberOfLines={lineLimit(1)}>
                {banner.title}
              </Text>
              {!!banner.message && (
                <Text style={styles.message} numberOfLines={lineLimit(3)}>
                  {banner.message}
                </Text>
              )}
            </View>
          </Pressable>
        </Animated.View>
      )}
    </View>
  );
}

/**
 * The area spans the window between its margins, but the card ends at 480. With `box-none`,
 * touches beside the card reach the screen below.
 */
const styles = StyleSheet.create({
  area: {
    position: 'absolute',
    top: 50,
    left: SPACING.lg,
    right: SPACING.lg,
    alignItems: 'center',
    zIndex: 9999,
    elevation: 28,
    pointerEvents: 'box-none',
  },
  frame: { width: '100%', maxWidth: 480 },
  card: {
    flexDirection: 'row',
    gap: SPACING.md,
    padding: SPACING.lg,
    borderRadius: RADIUS.lg,
    borderWidth: 1,
    borderColor: COLORS.accent,
    backgroundColor: COLORS.surface,
    ...SHADOWS.large,
  },
  texts: { flex: 1, gap: 2 },
  title: { color: COLORS.text, fontFamily: FONTS.bold, fontSize: 15, lineHeight: 20 },
  message: { color: COLORS.textSecondary, fontFamily: FONTS.regular, fontSize: 14, lineHeight: 20 },
});

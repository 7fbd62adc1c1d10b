/*
 * Gives the tab bar its size, look and special parts: the options of the tabs, an icon with a
 * count, and the guard's raised button. The height and padding come from one calculation,
 * `getTabBarLayout`, which both the bar and the box around the raised button use through
 * `useBarPlace`, so the two stay aligned on any phone and window. The options and the button are
 * built from hooks, so they follow a change of the window or of the safe area.
 */
import { Pressable, StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import type { BottomTabNavigationOptions } from '@react-navigation/bottom-tabs';
import { useNavigation } from '@react-navigation/native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { COLORS, FONTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Icon, type IconName } from '@/kit/Icon';
import { getContentMaxWidth } from '@/kit/layout/contentWidth';

export const TAB_BAR_PADDING_TOP = 6;
/**
 * Has to hold the icon of 24 and the label's line of 15, set in the options below; the remaining
 * 11 are room around them.
 */
export const TAB_BAR_CONTENT_HEIGHT = 50;
/**
 * Keeps the labels off the edge on phones that report no inset at the bottom.
 */
export const TAB_BAR_MIN_PADDING_BOTTOM = 8;

/** For tabs whose screen leaves room for the status bar itself. */
export const SELF_INSET_SCENE = { backgroundColor: COLORS.background, paddingTop: 0 };

/**
 * Rounds the inset first and then applies the minimum. An inset of 12.5 gives a padding of 13 and
 * a height of 6 + 50 + 13 = 69; one of 3 is raised to 8, for a height of 64.
 */
export function getTabBarLayout(bottomInset: number) {
  const paddingBottom = Math.max(Math.round(bottomInset), TAB_BAR_MIN_PADDING_BOTTOM);
  return {
    paddingTop: TAB_BAR_PADDING_TOP,
    paddingBottom,
    height: TAB_BAR_PADDING_TOP + TAB_BAR_CONTENT_HEIGHT + paddingBottom,
  };
}

/** In wide windows, the tabs are as wide as the screens' column. */
function useBarPlace() {
  const { bottom } = useSafeAreaInsets();
  const { width } = useWindowDimensions();
  // Without a limit the column is the whole window and the side padding is 0. A column of 600 in a
  // window of 1000 leaves 200 on each side; one wider than the window would give a negative
  // padding, which is cut to 0.
  const column = getContentMaxWidth('list') ?? width;
  return { ...getTabBarLayout(bottom), paddingHorizontal: Math.max(0, (width - column) / 2) };
}

/**
 * With the header hidden, nothing else keeps a screen below the status bar, so each scene is
 * padded by the top inset. A tab that does this itself needs `SELF_INSET_SCENE`, or the space
 * would be there twice.
 */
export function useTabScreenOptions(): BottomTabNavigationOptions {
  const { top } = useSafeAreaInsets();
  const { width } = useWindowDimensions();
  // Spread last into the bar's style, where it sets the height and the paddings.
  const place = useBarPlace();
  return {
    headerShown: false,
    tabBarActiveTintColor: COLORS.accent,
    tabBarInactiveTintColor: COLORS.textSecondary,
    sceneStyle: { backgroundColor: COLORS.background, paddingTop: top },
    tabBarLabelPosition: 'below-icon',
    tabBarIconStyle: { height: 24 }, // with the library's own 28, the labels are cut off at the bottom
    tabBarAllowFontScaling: false, // with the system's large letters, the labels would run into each other
    tabBarLabelStyle: {
      fontFamily: FONTS.medium,
      fontSize: width < 340 ? 10 : 11, // on the narrowest phones, "Messages" would touch "Announcements"
      lineHeight: 15,
      letterSpacing: -0.1,
      marginHorizontal: -12, // a long label may reach into its neighbours' empty edges: phones would cut it off
      maxWidth: 999,
    },
    tabBarStyle: {
      backgroundColor: COLORS.surface,
      borderTopWidth: 1,
      borderTopColor: COLORS.border,
      ...place,
    },
  };
}

interface IconWithBadgeProps {
  icon: IconName;
  color: string;
  size: number;
  /**
   * Zero hides the badge, and from 10 on it reads "9+".
   */
  count: number;
  /**
   * Moves the badge 2 higher, from -2 to -4.
   */
  raised?: boolean;
}

/**
 * The box has a fixed size and the badge lies over its corner, so the icon does not move when a
 * count appears or goes. The badge's text may grow by a fifth at most with the system's letters,
 * as its height is fixed.
 */
export function IconWithBadge({ icon, color, size, count, raised = false }: IconWithBadgeProps) {
  return (
    <View style={styles.iconBox}>
      <Icon name={icon} color={color} size={size} />
      {count > 0 ? (
        <View style={[styles.badge, { top: raised ? -4 : -2 }]}>
          <Text style={styles.badgeText} maxFontSizeMultiplier={1.2}>
            {count > 9 ? '9+' : count}
          </Text>
        </View>
      ) : null}
    </View>
  );
}

/** The guard's main tool, raised over the bar. Its tab is never selected: the scanner opens over the tabs. */
export function ScanTabButton() {
  const { t } = useTranslation('nav');
  // The tab navigator has no route called "Scanner", so the action passes up to the navigator
  // around it. The scanner then covers the tabs, and going back shows the tab that was open.
  const navigation = useNavigation();
  return (
    <View style={[styles.overBar, useBarPlace()]}>
      <Pressable
        onPress={() => navigation.navigate('Scanner')}
        style={styles.scan}
        role="button"
        aria-label={t('scanA11y')}
        hitSlop={{ top: 8, left: 4, right: 4 }}
      >
        {({ pressed }) => (
          <>
            <View style={[styles.scanCircle, pressed && styles.pressed]}>
              <Icon name="scan" size={28} color={COLORS.onAccent} />
            </View>
            <Text style={styles.scanLabel} numberOfLines={1} allowFontScaling={false}>
              {t('scan')}
            </Text>
          </>
        )}
      </Pressable>
    </View>
  );
}

/**
 * Draws nothing, which is enough for a tab that is never selected.
 */
export const ScanPlaceholder = () => null;

/**
 * `overBar` lies across the whole bar, and its `box-none` lets touches beside the button through
 * to the tabs beneath. The circle's negative margin lifts it out of the bar: with the padding of
 * 6, its top is 19 above the bar's upper edge. Its radius is half of its 56, so a change of size
 * needs a change of both.
 */
const styles = StyleSheet.create({
  iconBox: { width: 40, height: 32, alignItems: 'center', justifyContent: 'center' },
  badge: {
    position: 'absolute',
    right: 0,
    minWidth: 18,
    height: 18,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 4,
    borderRadius: 10,
    borderWidth: 1.5,
    borderColor: COLORS.surface,
    backgroundColor: COLORS.danger,
  },
  badgeText: { color: COLORS.textInverse, fontFamily: FONTS.bold, fontSize: 11, lineHeight: 14 },
  overBar: { position: 'absolute', bottom: 0, left: 0, right: 0, alignItems: 'center', pointerEvents: 'box-none' },
  scan: { flex: 1, width: '20%', alignItems: 'center' }, // one of five tabs
  scanCircle: {
    width: 56,
    height: 56,
    marginTop: -25,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 28,
    borderWidth: 4,
    borderColor: COLORS.surface,
    backgroundColor: COLORS.accent,
    shadowColor: '#000',
    shadowOffset: { width: 0, height: 4 },
    shadowOpacity: 0.35,
    shadowRadius: 8,
    elevation: 8,
  },
  pressed: { opacity: 0.85 },
  scanLabel: { marginTop: 2, color: COLORS.accent, fontFamily: FONTS.semiBold, fontSize: 11 },
});

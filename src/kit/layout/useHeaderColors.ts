import { useCallback, useContext, useLayoutEffect } from 'react';
import { StatusBar } from 'react-native';
import { NavigationContext } from '@react-navigation/native';
import { COLORS } from '@/config/theme';
import { useInFront } from './focus';

/** Of the app's own header. */
const OWN = { bg: COLORS.surface as string, tint: COLORS.text as string };

/**
 * Dresses the header of the screen that calls it, for records with a look of their own. The phone's status bar above it
 * has dark letters while the screen is in front, if it says so.
 */
export function useHeaderColors({ bg, tint } = OWN, hasDarkStatusBar = false) {
  const navigation = useContext(NavigationContext);
  useLayoutEffect(
    () => navigation?.setOptions({ headerStyle: { backgroundColor: bg }, headerTintColor: tint }),
    [navigation, bg, tint],
  );
  useInFront(
    useCallback(() => {
      if (!hasDarkStatusBar) return;
      StatusBar.setBarStyle('dark-content');
      return () => StatusBar.setBarStyle('light-content');
    }, [hasDarkStatusBar]),
  );
}

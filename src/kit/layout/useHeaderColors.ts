import { useCallback, useContext, useLayoutEffect } from 'react';
import { StatusBar } from 'react-native';
import { NavigationContext } from '@react-navigation/native';
import { COLORS } from '@/config/theme';
import { useInFront } from './focus';

/** The usual colours of the app's headers. */
const OWN = { bg: COLORS.surface as string, tint: COLORS.text as string };

/**
 * Colours the header of the calling screen, for records with colours of their own. `hasDarkStatusBar` gives the phone's
 * status bar dark letters while the screen is in front.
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

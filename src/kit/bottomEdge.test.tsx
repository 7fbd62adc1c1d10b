/*
 * Renders a padded screen under made-up safe area and tab bar contexts, and checks how much room
 * its scroll view leaves below the last row.
 */
import { ScrollView, StyleSheet } from 'react-native';
import { BottomTabBarHeightContext } from '@react-navigation/bottom-tabs';
import { render } from '@testing-library/react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import { ScreenContainer } from './ScreenContainer';

// Without a tab bar, the inset of 48 is added to the screen's own 32, which makes 80. With a bar
// of 104 the 32 stays as it is: neither 48 nor 104 is added.
test.each([
  ['above the system bar', undefined, 32 + 48],
  ['on the tab bar, which keeps clear of it', 104, 32],
])('the last row of a screen ends %s', (_, tabBarHeight, room) => {
  const { UNSAFE_getByType } = render(
    <SafeAreaInsetsContext.Provider value={{ top: 0, right: 0, bottom: 48, left: 0 }}>
      <BottomTabBarHeightContext.Provider value={tabBarHeight}>
        <ScreenContainer padded contentContainerStyle={{ paddingBottom: 32 }} />
      </BottomTabBarHeightContext.Provider>
    </SafeAreaInsetsContext.Provider>,
  );
  const { contentContainerStyle } = UNSAFE_getByType(ScrollView).props;
  expect(StyleSheet.flatten(contentContainerStyle).paddingBottom).toBe(room);
});

/*
 * Renders a padded screen above a bottom inset of 48, with and without a tab bar height, and
 * checks the bottom padding that reaches the native scroll view.
 */
import { StyleSheet } from 'react-native';
import { render } from '@testing-library/react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import { TabBarHeight } from './bottomEdge';
import { ScreenContainer } from './ScreenContainer';

// Outside a tab, the inset adds to the screen's own padding: 32 + 48 = 80. In a tab,
// `useBottomEdge` gives an inset of 0, so 32 remains.
test.each([
  ['above the system bar', undefined, 32 + 48],
  ['on the tab bar, which keeps clear of it', 104, 32],
])('the last row of a screen ends %s', async (_, tabBarHeight, room) => {
  const { container } = await render(
    <SafeAreaInsetsContext.Provider value={{ top: 0, right: 0, bottom: 48, left: 0 }}>
      <TabBarHeight.Provider value={tabBarHeight}>
        <ScreenContainer padded contentContainerStyle={{ paddingBottom: 32 }} />
      </TabBarHeight.Provider>
    </SafeAreaInsetsContext.Provider>,
  );
  const { contentContainerStyle } = container.queryAll(({ type }) => type === 'RCTScrollView')[0].props;
  expect(StyleSheet.flatten(contentContainerStyle).paddingBottom).toBe(room);
});

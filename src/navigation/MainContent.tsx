import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

/** What a page is about, beside its header and the tabs: where screen readers can jump to. */
export const MainContent = ({ children }: { children: ReactNode }) => (
  <View role="main" style={styles.fill}>
    {children}
  </View>
);

const styles = StyleSheet.create({ fill: { flex: 1 } });

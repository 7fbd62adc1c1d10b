import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { FocusOnReturn } from './FocusOnReturn';

/** Marks a screen's content, without its header and the tabs: screen readers can jump there. */
export const MainContent = ({ children }: { children: ReactNode }) => (
  <View role="main" style={styles.fill}>
    {children}
    <FocusOnReturn />
  </View>
);

const styles = StyleSheet.create({ fill: { flex: 1 } });

import { useCallback } from 'react';
import { StyleSheet, View } from 'react-native';
import { StackActions, useNavigation } from '@react-navigation/native';
import { COLORS } from '@/config/theme';
import { useInFront } from '../layout/focus';
import type { Routes } from './screens';

interface Props<N extends keyof Routes> {
  to: N;
  params?: Routes[N];
}

/**
 * Replaces its own screen with another one, so that "back" doesn't return to it. If the other one is already open, it
 * goes back to that. It waits until it is in front: after a browser's reload, the screens above it would be closed.
 */
export function Redirect<N extends keyof Routes>({ to, params }: Props<N>) {
  const navigation = useNavigation();
  useInFront(useCallback(() => navigation.dispatch(StackActions.popTo(to, params)), [navigation, to, params]));
  return <View style={styles.empty} />;
}

const styles = StyleSheet.create({ empty: { flex: 1, backgroundColor: COLORS.background } });

import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { StackActions, useNavigation } from '@react-navigation/native';
import { COLORS } from '@/config/theme';
import type { Routes } from './screens';

interface Props<N extends keyof Routes> {
  to: N;
  params?: Routes[N];
}

/** Stands on a route that leads on to another for some: back doesn't return to it. One that is open already is shown. */
export function Redirect<N extends keyof Routes>({ to, params }: Props<N>) {
  const navigation = useNavigation();
  useEffect(() => {
    navigation.dispatch(StackActions.popTo(to, params));
  }, [navigation, to, params]);
  return <View style={styles.empty} />;
}

const styles = StyleSheet.create({ empty: { flex: 1, backgroundColor: COLORS.background } });

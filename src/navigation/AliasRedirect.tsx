import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { StackActions } from '@react-navigation/native';
import { COLORS } from '../config/theme';
import type { ScreenProps } from '../kit/screens';

/** "Reports" is a tab for the administration; for guards the same name leads to the list itself. */
export function AliasRedirect({ navigation, route }: ScreenProps<'Reports'>) {
  useEffect(() => {
    navigation.dispatch(StackActions.replace('ReportsList', route.params));
  }, [navigation, route.params]);
  return <View style={styles.empty} />;
}

const styles = StyleSheet.create({ empty: { flex: 1, backgroundColor: COLORS.background } });

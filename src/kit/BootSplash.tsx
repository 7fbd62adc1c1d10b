import { ActivityIndicator, Image, StyleSheet, View } from 'react-native';
import { COLORS } from '@/config/theme';

/** Shown before the translations are loaded, hence the fixed Spanish label. */
export const BootSplash = () => (
  <View style={styles.splash} accessible role="progressbar" aria-label="Cargando">
    <Image source={require('../../assets/splash-icon.png')} style={styles.icon} resizeMode="contain" />
    <ActivityIndicator color={COLORS.accent} style={styles.spinner} />
  </View>
);

const styles = StyleSheet.create({
  splash: { flex: 1, alignItems: 'center', justifyContent: 'center', backgroundColor: COLORS.background },
  icon: { width: 120, height: 120 },
  spinner: { marginTop: 24 },
});

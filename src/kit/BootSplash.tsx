import { useEffect, useState } from 'react';
import { ActivityIndicator, Image, Platform, StyleSheet, View } from 'react-native';
import { COLORS } from '../config/theme';

/** Counted from a web page's first moment. Mostly the app is there by then, and no splash flashes by. */
const PATIENCE = 1000;
const patienceLeft = () => (Platform.OS === 'web' ? PATIENCE - performance.now() : 0);

/** Shown before the texts are set up, hence its one label in Spanish. */
export function BootSplash() {
  const [seen, setSeen] = useState(patienceLeft() <= 0);
  useEffect(() => {
    if (seen) return;
    const timer = setTimeout(() => setSeen(true), patienceLeft());
    return () => clearTimeout(timer);
  }, [seen]);
  return (
    <View style={[styles.splash, !seen && styles.unseen]} accessible role="progressbar" aria-label="Cargando">
      <Image source={require('../../assets/splash-icon.png')} style={styles.icon} resizeMode="contain" />
      <ActivityIndicator color={COLORS.accent} style={styles.spinner} />
    </View>
  );
}

const styles = StyleSheet.create({
  splash: { flex: 1, alignItems: 'center', justifyContent: 'center', backgroundColor: COLORS.background },
  unseen: { opacity: 0 },
  icon: { width: 120, height: 120 },
  spinner: { marginTop: 24 },
});

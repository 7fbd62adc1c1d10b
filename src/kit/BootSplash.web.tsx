import { StyleSheet, View } from 'react-native';

/** public/index.html has the splash, so that it appears before the app's code: it is visible while this is mounted. */
export const BootSplash = () => (
  <View testID="splash" accessible role="progressbar" aria-label="Cargando" style={styles.place} />
);

const styles = StyleSheet.create({ place: { flex: 1 } });

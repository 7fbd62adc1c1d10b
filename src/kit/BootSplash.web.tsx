import { StyleSheet, View } from 'react-native';

/** The page draws the splash itself, for as long as this stands: it is there before the app. See public/index.html. */
export const BootSplash = () => (
  <View testID="splash" accessible role="progressbar" aria-label="Cargando" style={styles.place} />
);

const styles = StyleSheet.create({ place: { flex: 1 } });

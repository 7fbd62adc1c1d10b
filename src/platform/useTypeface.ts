import { useFonts } from 'expo-font';

/** Each under the name by which text styles refer to it. */
const fontFiles: Record<string, number> = {
  Inter_400Regular: require('../../assets/fonts/Inter_400Regular.ttf'),
  Inter_500Medium: require('../../assets/fonts/Inter_500Medium.ttf'),
  Inter_600SemiBold: require('../../assets/fonts/Inter_600SemiBold.ttf'),
  Inter_700Bold: require('../../assets/fonts/Inter_700Bold.ttf'),
  Inter_800ExtraBold: require('../../assets/fonts/Inter_800ExtraBold.ttf'),
  Inter_900Black: require('../../assets/fonts/Inter_900Black.ttf'),
};

/** True once all weights are there; never, when one of them can't be loaded. */
export const useTypeface = (): boolean => useFonts(fontFiles)[0];

export const startWithTypeface = (start: () => void) => start();

import { useFonts } from 'expo-font';
import { fontFiles } from './fontFiles';

/** True once all weights are there; never, when one of them can't be loaded. */
export const useTypeface = (): boolean => useFonts(fontFiles)[0];

export const startWithTypeface = (start: () => void) => start();

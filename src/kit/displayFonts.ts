import { useFontFiles } from '@/platform/useFontFiles';

/** The display faces of events and announcements, by the names under which they are registered. */
export const EVENT_FONTS = {
  script: 'Yellowtail_400Regular',
  serif: 'PlayfairDisplay_700Bold',
  serifItalic: 'PlayfairDisplay_400Regular_Italic',
  poster: 'BebasNeue_400Regular',
} as const;

const files: Record<(typeof EVENT_FONTS)[keyof typeof EVENT_FONTS], number> = {
  Yellowtail_400Regular: require('../../assets/fonts/Yellowtail_400Regular.ttf'),
  PlayfairDisplay_700Bold: require('../../assets/fonts/PlayfairDisplay_700Bold.ttf'),
  PlayfairDisplay_400Regular_Italic: require('../../assets/fonts/PlayfairDisplay_400Regular_Italic.ttf'),
  BebasNeue_400Regular: require('../../assets/fonts/BebasNeue_400Regular.ttf'),
};

/** True once all of them are there: until then, texts keep the app's own typeface. */
export const useEventFonts = (): boolean => useFontFiles(files);

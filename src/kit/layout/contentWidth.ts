import { Platform, type ViewStyle } from 'react-native';

/** What a screen holds, which decides how wide it may grow in a browser window. */
export type ContentWidth = 'form' | 'list' | 'wide' | 'full';

export const CONTENT_MAX_WIDTH: Record<ContentWidth, number | undefined> = {
  form: 720,
  list: 1100,
  wide: 1280,
  full: undefined,
};

/** Phones use their whole width. */
export const getContentMaxWidth = (kind: ContentWidth, platform: string = Platform.OS): number | undefined =>
  platform === 'web' ? CONTENT_MAX_WIDTH[kind] : undefined;

export function getContentWidthStyle(kind: ContentWidth, platform: string = Platform.OS): ViewStyle {
  const maxWidth = getContentMaxWidth(kind, platform);
  return maxWidth ? { width: '100%', maxWidth, alignSelf: 'center' } : {};
}

/** The space to keep between a focused field and the keyboard if a bar of buttons sits on the keyboard. */
export const getFormBottomOffset = (offset: number, barHeight: number, bottomInset: number): number =>
  offset + Math.max(0, barHeight - bottomInset);

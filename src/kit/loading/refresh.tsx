import type { ReactElement } from 'react';
import { RefreshControl, type RefreshControlProps } from 'react-native';
import { COLORS } from '@/config/theme';

export type Refresher = ReactElement<RefreshControlProps>;

interface Colors {
  /** The spinner's colour. */
  tint?: string;
  /** The colour of the button in browsers. */
  text?: string;
}

/** Pull to refresh, as `refreshControl` of the kit's scrolling parts. In browsers, those show it as a button. */
export const pullToRefresh = (
  load: { refreshing: boolean; refresh: () => unknown },
  { tint = COLORS.accent, text = COLORS.textSecondary }: Colors = {},
): Refresher => (
  <RefreshControl
    refreshing={load.refreshing}
    onRefresh={load.refresh as () => void}
    tintColor={tint}
    colors={[tint]}
    titleColor={text}
    progressBackgroundColor={COLORS.surfaceLight}
  />
);

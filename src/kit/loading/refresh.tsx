import type { ReactElement } from 'react';
import { RefreshControl, type RefreshControlProps } from 'react-native';
import { COLORS } from '@/config/theme';

export type Refresher = ReactElement<RefreshControlProps>;

interface Colors {
  /** Of what turns. */
  tint?: string;
  /** Of the button, in a browser. */
  text?: string;
}

/** Pull to refresh for a load. In a browser the scrolling parts of the kit draw it as a button. */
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

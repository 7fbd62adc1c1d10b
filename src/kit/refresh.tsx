import type { ReactElement } from 'react';
import { RefreshControl, type RefreshControlProps } from 'react-native';
import { COLORS } from '../config/theme';

export type Refresher = ReactElement<RefreshControlProps>;

/** Pull to refresh for a load. In a browser the scrolling parts of the kit draw it as a button. */
export const pullToRefresh = (load: { refreshing: boolean; refresh: () => unknown }): Refresher => (
  <RefreshControl
    refreshing={load.refreshing}
    onRefresh={load.refresh as () => void}
    tintColor={COLORS.accent}
    colors={[COLORS.accent]}
    progressBackgroundColor={COLORS.surfaceLight}
  />
);

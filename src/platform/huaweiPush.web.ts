/*
 * Throws at every call, so callers must handle the failure.
 */
import type { HuaweiPushKit } from './huaweiPush';

export const loadHuaweiPushKit = (): HuaweiPushKit => {
  throw new Error('not in a browser');
};

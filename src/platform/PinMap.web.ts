/*
 * Browsers get no map; the type stays that of phones.
 */
import type * as phone from './PinMap';

export const PinMap: typeof phone.PinMap = null;

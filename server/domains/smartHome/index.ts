/*
 * Merges the device and climate routes into one domain; climate wins equal keys.
 */
import { domain } from '../../domain';
import { climate } from './climate';
import { devices } from './devices';

export { hasAir } from './programmes';

export const smartHome = domain((tools) => ({ ...devices(tools), ...climate(tools) }));

import { domain } from '../../domain';
import { climate } from './climate';

export { hasAir } from './climate';

export const smartHome = domain((tools) => ({ ...climate(tools) }));

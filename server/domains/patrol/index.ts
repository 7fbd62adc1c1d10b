import { domain } from '../../domain';
import { patrolPoints } from './points';

export const patrol = domain((tools) => ({ ...patrolPoints(tools) }));

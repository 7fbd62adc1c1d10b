/*
 * Merges the routes for points and for rounds into one patrol domain.
 */
import { domain } from '../../domain';
import { patrolPoints } from './points';
import { patrolRounds } from './rounds';

export { roundTable } from './rounds';

export const patrol = domain((tools) => ({ ...patrolPoints(tools), ...patrolRounds(tools) }));

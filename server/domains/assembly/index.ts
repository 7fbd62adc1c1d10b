import { domain } from '../../domain';
import { meetings } from './meetings';

export * from './records';

export const assembly = domain((tools) => ({
  ...meetings(tools),
}));

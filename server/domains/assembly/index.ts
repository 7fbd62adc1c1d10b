import { domain } from '../../domain';
import { documents } from './documents';
import { meetings } from './meetings';
import { proxies } from './proxies';

export * from './records';

export const assembly = domain((tools) => ({
  ...meetings(tools),
  ...documents(tools),
  ...proxies(tools),
}));

import { domain } from '../../domain';
import { attendanceBook, attendanceRoutes } from './attendance';
import { documents } from './documents';
import { meetings } from './meetings';
import { pollBook, pollRoutes } from './polls';
import { proxies } from './proxies';
import { assemblyRoll } from './roll';

export * from './records';

export const assembly = domain((tools) => {
  const roll = assemblyRoll(tools);
  const attendance = attendanceBook(tools, roll);
  const polls = pollBook(tools, roll);
  return {
    ...meetings(tools, (assembly) => {
      polls.closeAll(assembly);
      assembly.finalQuorum = roll.quorum(assembly);
    }),
    ...documents(tools),
    ...proxies(tools, attendance.welcome),
    ...attendanceRoutes(tools, roll, attendance),
    ...pollRoutes(tools, roll, polls),
  };
});

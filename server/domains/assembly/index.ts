/*
 * Puts the routes of an assembly together from its parts. One roll, one attendance book and one
 * poll book are built first and shared, so that the end of an assembly or a proxy can act on polls
 * and attendance through the callbacks passed on here.
 */
import { domain } from '../../domain';
import { attendanceBook, attendanceRoutes } from './attendance';
import { documents } from './documents';
import { meetings } from './meetings';
import { pollBook, pollRoutes } from './polls';
import { proxies } from './proxies';
import { assemblyTable, isOver, type StoredAssembly } from './records';
import { assemblyRoll } from './roll';

export * from './records';

export const assembly = domain((tools) => {
  const roll = assemblyRoll(tools);
  const attendance = attendanceBook(tools, roll);
  const polls = pollBook(tools, roll);
  const settle = (assembly: StoredAssembly) => {
    // Touches only open polls: those closed earlier already hold their own count.
    polls.closeAll(assembly);
    assembly.closing = attendance.count(assembly);
  };
  // The demo begins with closed polls and assemblies, whose results are counted here as if they had just ended.
  polls.countClosed();
  tools.store.table(assemblyTable).where(isOver).forEach(settle);

  return {
    ...meetings(tools, settle),
    ...documents(tools),
    ...proxies(tools, (assembly, proxy) => {
      polls.handOver(assembly, proxy);
      attendance.welcome(assembly, proxy);
    }),
    ...attendanceRoutes(tools, roll, attendance),
    ...pollRoutes(tools, roll, polls),
  };
});

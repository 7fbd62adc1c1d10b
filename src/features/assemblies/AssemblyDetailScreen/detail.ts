import { assemblyAPI, type Assembly, type Poll, type Proxy } from '@/api/assembly';

interface Detail {
  assembly: Assembly;
  polls: Poll[];
  proxies: Proxy[];
}

const IN_SESSION: readonly string[] = ['CONVENED', 'IN_PROGRESS'];

export const isFinal = ({ status }: Assembly) => status === 'COMPLETED' || status === 'CANCELLED';
export const isInSession = ({ status }: Assembly) => IN_SESSION.includes(status);
/** Whether managers can decide on proxies now. */
export const takesProxies = (assembly: Assembly) => isInSession(assembly) && !!assembly.rules?.allowProxies;

/**
 * An assembly, with the polls and proxies that its page shows to this person. Once it has begun, owners get no polls
 * here: they vote on the live screen.
 */
export async function loadDetail(assemblyId: string, canManage: boolean): Promise<Detail> {
  const { assembly } = await assemblyAPI.getById(assemblyId);
  const seesPolls = canManage || assembly.status === 'CONVENED';
  const seesProxies = canManage && takesProxies(assembly);
  const [polls, proxies] = await Promise.all([
    seesPolls ? assemblyAPI.getPolls(assemblyId).then((answer) => answer.polls ?? []) : [],
    seesProxies ? assemblyAPI.getProxies(assemblyId).then((answer) => answer.proxies ?? []) : [],
  ]);
  return { assembly, polls, proxies };
}

import { useCallback, useEffect, useRef } from 'react';
import { assemblyAPI } from '@/api/assembly';
import type { Heard } from '@/api/liveEvents';
import { fallBackTo } from '@/config/log';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import { useLatest } from '@/kit/useLatest';
import { useAssemblyRoom } from '../useAssemblyRoom';
import { CHANGES, type Change, type Live } from './live';

/** People join in crowds: the attendance is requested once nobody has joined or left for this long. */
const QUIET = 800;

async function read(assemblyId: string): Promise<Live> {
  const [{ assembly }, there, { polls }, { proxies }] = await Promise.all([
    assemblyAPI.getById(assemblyId),
    assemblyAPI.getAttendance(assemblyId),
    assemblyAPI.getPolls(assemblyId),
    assemblyAPI.getProxies(assemblyId),
  ]);
  if (!assembly) throw new Error('The answer holds no assembly');
  return {
    assembly,
    attendance: there.attendance ?? [],
    quorum: there.quorum,
    polls: polls ?? [],
    proxies: proxies ?? [],
  };
}

/** An assembly's current state: loaded once, then kept up to date by the events of its room. */
export function useLiveAssembly(assemblyId: string) {
  /** Changes since the running request was sent. They are applied to its response, which may not have them yet. */
  const missed = useRef<Change[]>(undefined);
  const load = useAsyncData(
    async () => {
      const meanwhile: Change[] = [];
      missed.current = meanwhile;
      try {
        const live = await read(assemblyId);
        return meanwhile.reduce((known, change) => change(known), live);
      } finally {
        if (missed.current === meanwhile) missed.current = undefined;
      }
    },
    [assemblyId],
    { fresh: true },
  );
  const { setData } = load;
  const change = useCallback(
    (edit: Change) => {
      missed.current?.push(edit);
      setData((live) => live && edit(live));
    },
    [setData],
  );
  const askSoon = useAttendance(assemblyId, load.data, change);
  const hear =
    <E extends keyof typeof CHANGES>(event: E) =>
    (sent: Heard<E>) =>
      change(CHANGES[event](sent));

  useAssemblyRoom(assemblyId, {
    reload: load.reloadQuietly,
    hear: {
      'assembly:attendeeJoined': askSoon,
      'assembly:attendeeLeft': askSoon,
      'assembly:quorumUpdate': hear('assembly:quorumUpdate'),
      'assembly:pollCreated': hear('assembly:pollCreated'),
      'assembly:pollOpened': hear('assembly:pollOpened'),
      'assembly:pollClosed': hear('assembly:pollClosed'),
      'assembly:statusChanged': hear('assembly:statusChanged'),
    },
  });
  return { load, change };
}

/** Returns a function that requests the attendance soon: once for a whole crowd. Only the latest response counts. */
function useAttendance(assemblyId: string, live: Live | undefined, change: (edit: Change) => void) {
  const latest = useLatest(live);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  const newest = useRef(0);
  const stop = useCallback(() => {
    clearTimeout(timer.current);
    newest.current++;
  }, []);
  useEffect(() => stop, [assemblyId, stop]);

  const ask = async () => {
    const number = ++newest.current;
    const before = latest.current?.quorum;
    const answer = await assemblyAPI.getAttendance(assemblyId).catch(fallBackTo(undefined));
    if (!answer || number !== newest.current) return;
    const { quorum } = answer;
    // A quorum that an event has brought meanwhile is newer than this response.
    const isNewest = quorum && latest.current?.quorum === before;
    change((known) => ({ ...known, attendance: answer.attendance ?? [], quorum: isNewest ? quorum : known.quorum }));
  };
  return () => {
    clearTimeout(timer.current);
    timer.current = setTimeout(ask, QUIET);
  };
}

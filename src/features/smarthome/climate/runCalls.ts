import type { ClimateRun, RunChange, TimedRun } from '@/api/smartHome';
import { afterLostAnswer } from '@/kit/forms/lostAnswer';

type Running = { manual?: TimedRun | null };

interface Calls<Ac> {
  read: () => Promise<Ac | undefined>;
  start: (run: ClimateRun) => Promise<{ ac: Ac }>;
  change: (change: RunChange) => Promise<{ ac: Ac }>;
  /** Undefined where the server had no run any more. */
  stop: () => Promise<{ ac: Ac } | undefined>;
  /** Replaces the record on the screen. */
  show: (ac: Ac) => void;
}

/** The callbacks of `AcRunCard`. Where an answer got lost, the record is read again to see whether it was done. */
export function runCalls<Ac extends Running>({ read, start, change, stop, show }: Calls<Ac>) {
  const settle = async (call: Promise<{ ac: Ac } | undefined>, isDone: (manual?: TimedRun | null) => unknown) => {
    const look = async () => {
      const ac = await read();
      return ac && isDone(ac.manual) ? { ac } : undefined;
    };
    const ac = (await call.catch(afterLostAnswer(look)))?.ac ?? (await read());
    if (ac) show(ac);
    return ac?.manual;
  };
  return {
    onStart: (run: ClimateRun) => settle(start(run), (now) => now?.mine && now.targetTemp === run.targetTemp),
    onChange: ({ targetTemp }: RunChange) => settle(change({ targetTemp }), (now) => now?.targetTemp === targetTemp),
    onStop: () => settle(stop(), (now) => !now),
  };
}

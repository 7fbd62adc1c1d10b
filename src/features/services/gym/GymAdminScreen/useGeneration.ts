import { useEffect, useState } from 'react';
import { gymAPI, type GymRoutine } from '@/api/gym';
import { useTranslation } from '@/i18n/text';
import { toast } from '@/kit/feedback';
import { useAction } from '@/kit/forms/useAction';
import { usePolling } from '@/kit/loading/usePolling';

type Routines = readonly Pick<GymRoutine, '_id' | 'updatedAt'>[];
/** When each routine was last changed. */
type Baseline = ReadonlyMap<string, string>;

const baselineOf = (routines: Routines): Baseline =>
  new Map(routines.map(({ _id, updatedAt = '' }) => [_id, updatedAt]));

/** How many routines are new or have changed since the baseline. */
export const countFreshRoutines = (routines: Routines, baseline: Baseline) =>
  routines.filter(({ _id, updatedAt = '' }) => baseline.get(_id) !== updatedAt).length;

/** How many routines to expect where the server doesn't say. */
const USUAL_TOTAL = 15;
const POLL_EVERY = 10_000;
const GIVE_UP_AFTER = 15 * 60_000;

interface Run {
  baseline: Baseline;
  total: number;
  startedAt: number;
}

/** Has the server generate routines in the background, and follows how many of them are there. */
export function useGeneration(routines: Routines, look: () => Promise<void>) {
  const { t } = useTranslation('gym');
  const [run, setRun] = useState<Run>();
  const start = useAction((_shown: Routines) => gymAPI.generateRoutines(), {
    failure: t('admin.actionFail'),
    done: ({ total }, shown) => {
      setRun({ baseline: baselineOf(shown), total: Number(total) || USUAL_TOTAL, startedAt: Date.now() });
      toast.info(t('admin.generateStarted'));
    },
  });

  usePolling(
    () => {
      if (!run || Date.now() - run.startedAt <= GIVE_UP_AFTER) return look();
      setRun(undefined);
      toast.info(t('admin.generatingTimeout'));
    },
    POLL_EVERY,
    !!run,
  );

  const fresh = run ? countFreshRoutines(routines, run.baseline) : 0;
  const isComplete = !!run && fresh >= run.total;
  useEffect(() => {
    if (!isComplete) return;
    setRun(undefined);
    toast.success(t('admin.generatingDone'));
  }, [isComplete, t]);

  return {
    start: () => start.run(routines),
    isAsking: start.busy,
    /** Undefined while no routines are being generated. */
    progress: run && { done: Math.min(fresh, run.total), total: run.total },
  };
}
export type Generation = ReturnType<typeof useGeneration>;

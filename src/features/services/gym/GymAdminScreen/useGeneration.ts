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

/** How many routines are new or changed since. */
export const countFreshRoutines = (routines: Routines, baseline: Baseline) =>
  routines.filter(({ _id, updatedAt = '' }) => baseline.get(_id) !== updatedAt).length;

const USUAL = 15;
const LOOKS_EVERY = 10_000;
const GIVES_UP_AFTER = 15 * 60_000;

interface Run {
  baseline: Baseline;
  total: number;
  startedAt: number;
}

/** Routines that the server makes in the background, and how many of them have come. */
export function useGeneration(routines: Routines, look: () => Promise<void>) {
  const { t } = useTranslation('gym');
  const [run, setRun] = useState<Run>();
  const start = useAction((_shown: Routines) => gymAPI.generateRoutines(), {
    failure: t('admin.actionFail'),
    done: ({ total }, shown) => {
      setRun({ baseline: baselineOf(shown), total: Number(total) || USUAL, startedAt: Date.now() });
      toast.info(t('admin.generateStarted'));
    },
  });

  usePolling(
    () => {
      if (!run || Date.now() - run.startedAt <= GIVES_UP_AFTER) return look();
      setRun(undefined);
      toast.info(t('admin.generatingTimeout'));
    },
    LOOKS_EVERY,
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
    /** Nothing while no routines are on their way. */
    progress: run && { done: Math.min(fresh, run.total), total: run.total },
  };
}
export type Generation = ReturnType<typeof useGeneration>;

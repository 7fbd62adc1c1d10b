import { useEffect, useState } from 'react';
import { Vibration } from 'react-native';
import type { GymStep } from '@/api/gym';
import { useLatest } from '@/kit/useLatest';
import { MOVES, secondsLeft, START } from './workout';

/** The state of a workout. It moves on by presses, and by the clock. */
export function useWorkout(steps: readonly GymStep[]) {
  const [{ workout, now }, setState] = useState({ workout: START, now: 0 });
  const move = (name: keyof typeof MOVES) => {
    const now = Date.now();
    const next = MOVES[name](workout, steps, now);
    if (name === 'tick' && workout.phase === 'holding' && next !== workout) Vibration.vibrate(500);
    setState({ workout: next, now });
  };

  const tick = useLatest(() => move('tick'));
  const { phase, endsAt } = workout;
  const isCounting = phase === 'holding' || phase === 'resting';
  useEffect(() => {
    if (!isCounting) return;
    // Fires at the next full second, or as soon as the phone wakes up.
    const timer = setTimeout(() => tick.current(), (endsAt - now) % 1000 || 1000);
    return () => clearTimeout(timer);
  }, [isCounting, endsAt, now, tick]);

  return { workout, left: secondsLeft(workout, now), move };
}

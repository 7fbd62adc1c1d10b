/*
 * Loads machines and routines side by side as one value; if either request fails, the whole load
 * fails.
 */
import { gymAPI, type GymEquipment, type GymRoutine } from '@/api/gym';
import type { AsyncData } from '@/kit/loading/useAsyncData';

interface Gym {
  equipment: readonly GymEquipment[];
  routines: readonly GymRoutine[];
}
export type SetGym = AsyncData<Gym>['setData'];

export async function fetchAll(): Promise<Gym> {
  const [equipment, routines] = await Promise.all([gymAPI.listEquipment(), gymAPI.listRoutines()]);
  return { equipment, routines };
}

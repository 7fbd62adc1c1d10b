import type { DimensionValue } from 'react-native';
import { letterRoom, lineLimit } from '@/kit/layout/letters';

/** Between two machines in a row. */
export const MACHINE_GAP = 8;

/** Of each machine in a grid as wide as this; 0 until that is known. */
export function machineWidth(grid: number): DimensionValue {
  if (!grid) return '31%';
  const usual = grid >= 720 ? 5 : grid >= 480 ? 4 : 3;
  // Larger letters would break a name in the middle of a word.
  const columns = lineLimit(usual) || Math.min(usual, Math.max(1, Math.floor(grid / letterRoom(100))));
  return Math.floor((grid - MACHINE_GAP * (columns - 1)) / columns);
}

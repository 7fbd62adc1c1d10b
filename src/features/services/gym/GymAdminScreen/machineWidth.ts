import type { DimensionValue } from 'react-native';

/** Between two machines. */
const GAP = 8;

/** Of each machine in a grid as wide as this; 0 until that is known. */
export function machineWidth(grid: number): DimensionValue {
  if (!grid) return '31%';
  const columns = grid >= 720 ? 5 : grid >= 480 ? 4 : 3;
  return Math.floor((grid - GAP * (columns - 1)) / columns);
}

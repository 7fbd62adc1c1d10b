import type { GymEquipment, GymRoutine } from '../../../src/api/gym';

export type StoredMachine = GymEquipment & { propertyId: string };

export type StoredRoutine = GymRoutine & {
  propertyId: string;
  updatedAt: string;
  createdAt?: string;
};

/*
 * Declares the tables for machines, routines and routines under way, and fills the first two for
 * the demo.
 */
import type { GymEquipment, GymRoutine } from '@/api/gym';
import { table, type New } from '../../domain';
import { demoMachines, demoRoutines } from './demo';

export type StoredMachine = GymEquipment & { propertyId: string };
export const machineTable = table<StoredMachine>(demoMachines);

export type StoredRoutine = GymRoutine & {
  propertyId: string;
  updatedAt: string;
  createdAt?: string;
};
/**
 * Reads the machine table, so the demo's routines use the machines stored there.
 */
export const routineTable = table<StoredRoutine>((demo) => demoRoutines(demo, demo.store.table(machineTable).all()));

/** Routines that are still being generated, until `readyAt`. */
export const comingTable = table<New<StoredRoutine> & { _id: string; readyAt: string }>();

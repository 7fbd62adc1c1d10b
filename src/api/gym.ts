import { del, get, patch, path, post } from './client';
import { appendUpload, Multipart, type FilePart, type PickedFile } from './multipart';

/** The groups by which residents choose a routine, in the order in which they are shown. */
export const GYM_GROUPS = ['NIVEL', 'OBJETIVO', 'POBLACION', 'TIEMPO'] as const;
export type GymGroup = (typeof GYM_GROUPS)[number];

export interface GymEquipment {
  _id: string;
  name: string;
  imageUrl?: string;
}

export interface GymStep {
  name: string;
  imageUrl?: string;
  /** One when absent. */
  sets?: number;
  reps?: number | string;
  /** How long the position is held, instead of repetitions. */
  segundosHold?: number;
  /** Once for each side of the body. */
  porLado?: boolean;
  restSec?: number;
  comoHacer?: string[];
}

export type RoutineStatus = 'PUBLISHED' | 'DRAFT';

export interface GymRoutine {
  _id: string;
  title: string;
  description?: string;
  level?: string;
  estimatedMinutes?: number;
  group: string;
  status: RoutineStatus;
  updatedAt?: string;
  steps?: GymStep[];
}

/** A machine's photo with the name it is to have. */
export interface NewEquipment extends FilePart {
  label: string;
}

export const gymAPI = {
  listEquipment: async () => (await get<{ equipment?: GymEquipment[] }>('/gym/equipment')).equipment ?? [],
  addEquipment: async (items: NewEquipment[]) => {
    const form = new Multipart();
    for (const item of items) form.append('names', item.label).append('photos', item);
    return (await post<{ equipment?: GymEquipment[] }>('/gym/equipment', form)).equipment;
  },
  removeEquipment: (id: string) => del(path`/gym/equipment/${id}`),
  /** The machine's name, read off its photo. */
  detectEquipment: async (photo: FilePart) =>
    (await post<{ name?: string }>('/gym/equipment/detect', new Multipart({ photo }))).name,

  /** The server answers with the number of routines to expect, and makes them afterwards. */
  generateRoutines: (key?: string) => post<{ total?: number }>('/gym/routines/generate', { key }),
  generateCustomRoutine: (description: string, photo?: PickedFile | null, title?: string) => {
    const form = new Multipart({ description, title });
    return post('/gym/routines/generate-custom', photo ? appendUpload(form, 'photo', photo, 'area.jpg') : form);
  },
  listRoutines: async () => (await get<{ routines?: GymRoutine[] }>('/gym/routines')).routines ?? [],
  getRoutine: async (id: string) => (await get<{ routine: GymRoutine }>(path`/gym/routines/${id}`)).routine,
  updateRoutine: async (id: string, fields: { status: RoutineStatus }) =>
    (await patch<{ routine: GymRoutine }>(path`/gym/routines/${id}`, fields)).routine,
  removeRoutine: (id: string) => del(path`/gym/routines/${id}`),
};

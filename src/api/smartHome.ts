import { del, get, patch, path, post, put } from './client';
import type { ClimateAc, ClimateConfig, TimedRun } from './records';

/** The state of a device's parts, by the cloud's codes. */
export type DeviceStatus = Record<string, unknown>;

export interface SmartDevice {
  id: string;
  name: string;
  category: string;
  categoryName?: string;
  online: boolean;
  status?: DeviceStatus;
}

export interface AcStatus {
  /** 1 is on. */
  power: number;
  mode: number;
  temp: number;
  wind: number;
}

export interface CloudAccount {
  clientId: string;
  clientSecret: string;
  region: 'us' | 'eu' | 'cn' | 'in';
}

/** A run for a while. */
export interface ClimateRun {
  minutes: number;
  targetTemp: number;
}

export type RunChange = Pick<ClimateRun, 'targetTemp'>;

/** An air conditioner that neighbours may run for a while. */
export interface FreeRunAc {
  id: string;
  /** The area it serves. */
  area?: string;
  name: string;
  roomTemp?: number | null;
  /** In percent. */
  roomHum?: number | null;
  online: boolean;
  /** The area is booked now. */
  reserved: boolean;
  /** Offered for a new run. */
  targetTemp: number;
  manual?: TimedRun | null;
}

type Ac = { ac: ClimateAc };
type FreeAc = { ac: FreeRunAc };

export const smartHomeAPI = {
  connect: (fields: CloudAccount) => post<{ devicesFound: number }>('/smart-home/connect', fields),
  disconnect: () => del('/smart-home/disconnect'),
  getDevices: () => get<{ devices: SmartDevice[] }>('/smart-home/devices'),
  getDeviceStatus: (id: string) => get<SmartDevice>(path`/smart-home/devices/${id}`),
  /** `status`: what has changed. */
  sendCommand: (id: string, commands: { code: string; value: unknown }[]) =>
    post<{ status?: DeviceStatus }>(path`/smart-home/devices/${id}/command`, { commands }),
  getAcStatus: (id: string) => get<{ status: AcStatus }>(path`/smart-home/ac/${id}/status`),
  sendAcCommand: (id: string, settings: Partial<AcStatus>) => post(path`/smart-home/ac/${id}/command`, settings),

  getClimates: () => get<{ acs: ClimateAc[] }>('/smart-home/climate'),
  getClimate: (id: string) => get<Ac>(path`/smart-home/climate/${id}`),
  updateClimate: (id: string, programme: ClimateConfig) => put<Ac>(path`/smart-home/climate/${id}`, programme),
  runClimate: (id: string, run: ClimateRun) => post<Ac>(path`/smart-home/climate/${id}/run`, run),
  updateClimateRun: (id: string, change: RunChange) => patch<Ac>(path`/smart-home/climate/${id}/run`, change),
  stopClimate: (id: string) => del<Ac>(path`/smart-home/climate/${id}/run`),

  /** Air conditioners that the user may run freely: how many, and which. */
  freeRunSummary: () => get<{ count: number }>('/smart-home/free-run', { summary: 1 }),
  freeRunList: () => get<{ acs: FreeRunAc[] }>('/smart-home/free-run'),
  freeRunStart: (id: string, run: ClimateRun) => post<FreeAc>(path`/smart-home/free-run/${id}`, run),
  freeRunChange: (id: string, change: RunChange) => patch<FreeAc>(path`/smart-home/free-run/${id}`, change),
  freeRunStop: (id: string) => del<FreeAc>(path`/smart-home/free-run/${id}`),
};

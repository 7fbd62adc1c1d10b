import { del, get, patch, path, post, put } from './client';

/** An air conditioner with its programme. */
export interface ClimateAc {
  id: string;
  name: string;
  /** The areas it serves. */
  spaces?: { id: string; name: string }[];
  config: ClimateConfig;
  /** What the programme does now. */
  state?: {
    on: boolean;
    kind?: 'reservation' | 'schedule' | 'manual';
    windowEnd?: string;
    lastActions?: { at: string; ok: boolean; detail?: string }[];
  };
  live?: ClimateReadings;
  manual?: TimedRun | null;
}

/** An air conditioner that somebody has switched on until a certain time. */
export interface TimedRun {
  targetTemp: number;
  until: string;
  /** The signed-in person started it. */
  mine?: boolean;
}

export interface ClimateConfig {
  spaceIds?: string[];
  /** On around each booking of a linked area. */
  enabled: boolean;
  preMinutes: number;
  postMinutes: number;
  targetTemp: number;
  scheduleEnabled: boolean;
  schedules?: ClimateSlot[];
  hourlyOff: boolean;
  /** Residents may run it for a while. */
  freeRun?: boolean;
}

/** Days from 0, Sunday; an end before the start lies on the next day. */
export interface ClimateSlot {
  days: number[];
  start: string;
  end: string;
  targetTemp: number;
}

export interface ClimateReadings {
  on: boolean;
  setpoint?: number;
  fan?: string;
  roomTemp?: number | null;
  thermostat?: {
    min: number;
    max: number;
    accelerating?: boolean;
    /** In milliseconds since the epoch, as are the adjustments. */
    ready?: number;
    reason?: string;
    adjustments?: { at: number; detail: string; reason?: string }[];
  };
}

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

/** For how long an air conditioner is to run, and at which temperature. */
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
  /** The temperature that a new run is offered with. */
  targetTemp: number;
  manual?: TimedRun | null;
}

type Ac = { ac: ClimateAc };
type FreeAc = { ac: FreeRunAc };

export const smartHomeAPI = {
  connect: (fields: CloudAccount) => post<{ devicesFound: number }>('/smart-home/connect', fields),
  disconnect: () => del('/smart-home/disconnect'),
  getDevices: () => get<{ devices?: SmartDevice[] }>('/smart-home/devices'),
  getDeviceStatus: (id: string) => get<SmartDevice>(path`/smart-home/devices/${id}`),
  /** `status` holds only what has changed. */
  sendCommand: (id: string, commands: { code: string; value: unknown }[]) =>
    post<{ status?: DeviceStatus }>(path`/smart-home/devices/${id}/command`, { commands }),
  getAcStatus: (id: string) => get<{ status: AcStatus }>(path`/smart-home/ac/${id}/status`),
  sendAcCommand: (id: string, settings: Partial<AcStatus>) => post(path`/smart-home/ac/${id}/command`, settings),

  getClimates: () => get<{ acs?: ClimateAc[] }>('/smart-home/climate'),
  getClimate: (id: string) => get<Ac>(path`/smart-home/climate/${id}`),
  updateClimate: (id: string, programme: ClimateConfig) => put<Ac>(path`/smart-home/climate/${id}`, programme),
  runClimate: (id: string, run: ClimateRun) => post<Ac>(path`/smart-home/climate/${id}/run`, run),
  updateClimateRun: (id: string, change: RunChange) => patch<Ac>(path`/smart-home/climate/${id}/run`, change),
  stopClimate: (id: string) => del<Ac>(path`/smart-home/climate/${id}/run`),

  /** Air conditioners that the user may run freely: how many, and which. */
  freeRunSummary: () => get<{ count: number }>('/smart-home/free-run', { summary: 1 }),
  freeRunList: () => get<{ acs?: FreeRunAc[] }>('/smart-home/free-run'),
  freeRunStart: (id: string, run: ClimateRun) => post<FreeAc>(path`/smart-home/free-run/${id}`, run),
  freeRunChange: (id: string, change: RunChange) => patch<FreeAc>(path`/smart-home/free-run/${id}`, change),
  freeRunStop: (id: string) => del<FreeAc>(path`/smart-home/free-run/${id}`),
};

import { get, patch } from './client';
import type { SeasonMode } from './records';

/** Which versions may run, and the look of the season. */
export interface AppVersionPolicy {
  minVersion?: string;
  latestVersion?: string;
  message?: string;
  season?: SeasonMode;
}

export type Platform = 'android' | 'ios' | 'huawei';
export type VersionRule = Pick<AppVersionPolicy, 'minVersion' | 'latestVersion' | 'message'>;

/** The policy with what differs from it by platform. */
export interface AdminVersionPolicy extends AppVersionPolicy {
  platforms?: Partial<Record<Platform, VersionRule>>;
  updatedAt?: string;
}

type Fields = (VersionRule & Pick<AdminVersionPolicy, 'platforms'>) | { season: SeasonMode };

export const appVersionAPI = {
  getPublic: (platform?: Platform) => get<AppVersionPolicy>('/app-version', { platform }),
  getAdmin: () => get<AdminVersionPolicy>('/app-version/admin'),
  update: (fields: Fields) => patch<Pick<AdminVersionPolicy, 'platforms' | 'updatedAt'>>('/app-version', fields),
};

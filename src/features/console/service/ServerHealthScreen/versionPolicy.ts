import type { AdminVersionPolicy, Platform, VersionRule } from '@/api/appVersion';
import type { Translate } from '@/i18n/text';
import { trimmed } from '@/kit/forms/useForm';
import { compareVersions } from '@/session/appVersion';

const STORES: readonly Platform[] = ['android', 'ios', 'huawei'];

/** A store's own versions; an empty one means that the global one holds there. */
type StoreRule = { platform: Platform } & Required<VersionRule>;
export type PolicyForm = Required<VersionRule> & { stores: StoreRule[] };

export const storesOf = (platforms: AdminVersionPolicy['platforms'] = {}): StoreRule[] =>
  STORES.map((platform) => {
    const { minVersion = '', latestVersion = '', message = '' } = platforms[platform] ?? {};
    return { platform, minVersion, latestVersion, message };
  });

export const formOf = ({ minVersion, latestVersion, message, platforms }: AdminVersionPolicy): PolicyForm => ({
  minVersion: minVersion || '0.0.0',
  latestVersion: latestVersion || '0.0.0',
  message: message ?? '',
  stores: storesOf(platforms),
});

/**
 * The policy as it stands by now, with what the operator has changed in the one they were shown. Another operator may
 * have saved meanwhile, and a minimum put back unseen would block every phone below it, or let the old ones in again.
 */
export function withChanges(typed: PolicyForm, shown: PolicyForm, newest: PolicyForm): PolicyForm {
  const rule = <R extends Required<VersionRule>>(own: R, was: R, now: R): R => {
    const pick = (key: keyof VersionRule) => (own[key] === was[key] ? now[key] : own[key]);
    return { ...own, minVersion: pick('minVersion'), latestVersion: pick('latestVersion'), message: pick('message') };
  };
  return {
    ...rule(typed, shown, newest),
    stores: typed.stores.map((store, at) => rule(store, shown.stores[at], newest.stores[at])),
  };
}

/** The policy as it is sent. */
export const fieldsOf = ({ stores, ...global }: PolicyForm) => ({
  ...trimmed(global),
  platforms: Object.fromEntries(stores.map(({ platform, ...rule }) => [platform, trimmed(rule)])) as Record<
    Platform,
    Required<VersionRule>
  >,
});

const isVersion = (text: string) => /^\d+\.\d+\.\d+$/.test(text);

/** The first reason why a policy can't be saved. */
export function problemOf(form: PolicyForm, t: Translate<'superadmin'>): string | undefined {
  const { minVersion, latestVersion, platforms } = fieldsOf(form);
  if (!isVersion(minVersion) || !isVersion(latestVersion)) return t('appVersion.invalid');
  if (compareVersions(minVersion, latestVersion) > 0) return t('appVersion.minAboveLatest');
  for (const store of STORES) {
    const own = platforms[store];
    const platform = t(`appVersion.platforms.${store}`);
    if ([own.minVersion, own.latestVersion].some((version) => version && !isVersion(version))) {
      return t('appVersion.invalidPlatform', { platform });
    }
    if (compareVersions(own.minVersion || minVersion, own.latestVersion || latestVersion) > 0) {
      return t('appVersion.minAboveLatestPlatform', { platform });
    }
  }
}

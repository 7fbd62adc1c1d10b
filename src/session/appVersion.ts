/*
 * Decides whether the installed version may go on, should be updated or is blocked, and opens the
 * store that belongs to the distribution. Versions are reduced to three numbers before they are
 * compared, and whatever is missing counts as zero.
 */
import Constants from 'expo-constants';
import { Linking } from 'react-native';
import type { AppVersionPolicy } from '@/api/appVersion';
import { DISTRIBUTION, HUAWEI_APP_ID } from '@/config';
import { logFailure } from '@/config/log';

export type VersionStatus = 'ok' | 'outdated' | 'blocked';

/** The three numbers that count; a suffix such as "-beta" doesn't. */
function partsOf(version?: string | null): number[] {
  // "1.2.3-beta" becomes [1, 2, 3], "1.2" becomes [1, 2, 0], and an empty version [0, 0, 0].
  const parts = (version || '0').trim().split(/[-+]/)[0].split('.');
  return [0, 1, 2].map((place) => parseInt(parts[place], 10) || 0);
}

export function compareVersions(a?: string | null, b?: string | null): -1 | 0 | 1 {
  const [left, right] = [partsOf(a), partsOf(b)];
  // The first place that differs decides: for "1.10.0" against "1.9.9" it is the second, where 10
  // beats 9 as a number, though not as text.
  const place = left.findIndex((part, index) => part !== right[index]);
  if (place < 0) return 0;
  return left[place] < right[place] ? -1 : 1;
}

export function getVersionStatus(
  version: string,
  policy?: Pick<AppVersionPolicy, 'minVersion' | 'latestVersion'> | null,
): VersionStatus {
  if (!policy) return 'ok';
  if (!version || version === '0.0.0') {
    console.warn('[version] versión de la app desconocida; no se bloquea');
    return 'ok';
  }
  // Checked before `latestVersion`, as a version below the minimum is usually below the latest too
  // and must come out as blocked. An empty limit sets none.
  if (policy.minVersion && compareVersions(version, policy.minVersion) < 0) return 'blocked';
  if (policy.latestVersion && compareVersions(version, policy.latestVersion) < 0) return 'outdated';
  return 'ok';
}

/** Where the app can be updated: the store, and where to go when that doesn't open. */
export function getStoreUrls(distribution = DISTRIBUTION): { primary: string; fallback: string } {
  const id = Constants.expoConfig?.android?.package ?? '';
  if (distribution !== 'huawei') {
    const page = `https://play.google.com/store/apps/details?id=${id}`;
    return { primary: page, fallback: page };
  }
  return {
    primary: `appmarket://details?id=${id}`,
    fallback: HUAWEI_APP_ID
      ? `https://appgallery.huawei.com/app/${HUAWEI_APP_ID}`
      : `https://appgallery.huawei.com/search/${id}`,
  };
}

export async function openStore(): Promise<void> {
  const { primary, fallback } = getStoreUrls();
  try {
    await Linking.openURL(primary);
  } catch {
    // When this fails as well, it is only logged: the caller gets no error.
    await Linking.openURL(fallback).catch((error) => logFailure('No se pudo abrir la tienda:', error));
  }
}

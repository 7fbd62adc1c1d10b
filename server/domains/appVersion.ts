/*
 * Keeps one policy record with version limits, a message, the same three per platform, and a
 * season. GET /app-version lays a platform's own values over the common ones; the admin route
 * shows both unmerged. PATCH first works out and checks the new values, then writes them into the
 * same record that the other handlers read.
 */
import type { SeasonMode } from '@/api/records';
import { DAY, domain, fail, oneOf, only, open, record, table } from '../domain';

/**
 * PATCH rebuilds `platforms` from this list, so other keys in the body are ignored.
 */
const PLATFORMS = ['android', 'ios', 'huawei'] as const;
export const SEASONS: readonly SeasonMode[] = ['auto', 'off', 'halloween', 'patrias', 'navidad'];

interface Versions {
  minVersion: string;
  latestVersion: string;
  message: string;
}
interface Policy extends Versions {
  _id: string;
  platforms: Record<(typeof PLATFORMS)[number], Versions>;
  season: SeasonMode;
  updatedAt: string;
}
/**
 * Shared by the three platforms at the start, so it must not be changed in place.
 */
const none: Versions = { minVersion: '', latestVersion: '', message: '' };

/** Has one record: the current policy. The demo's lets every version in. */
const policyTable = table<Policy>(({ clock }) => [
  {
    minVersion: '1.0.0',
    latestVersion: '1.0.0',
    message: '',
    platforms: { android: none, ios: none, huawei: none },
    season: 'auto',
    updatedAt: clock.iso(-20 * DAY),
  },
]);

/** Checks the versions that the operator sends; an empty one lifts the rule. */
function versions(sent: Record<string, unknown>, former: Versions): Versions {
  const version = (key: 'minVersion' | 'latestVersion') => {
    // A missing field keeps its former value, while null or blanks clear it.
    const value = sent[key] === undefined ? former[key] : String(sent[key] ?? '').trim();
    // "2.1.0" and "" pass; "2.1" doesn't.
    return !value || /^\d+\.\d+\.\d+$/.test(value) ? value : fail(400, `Versión no válida: ${value}`, 'INVALID');
  };
  const message = sent.message === undefined ? former.message : String(sent.message ?? '').trim();
  if (message.length > 300) fail(400, 'El mensaje es demasiado largo.', 'INVALID');
  return { minVersion: version('minVersion'), latestVersion: version('latestVersion'), message };
}

/** A minimum above the latest version would lock out even those who update. */
function needSound({ minVersion, latestVersion }: Versions) {
  // Numeric order puts 1.10.0 above 1.9.0; plain text order would not.
  const isAbove = minVersion.localeCompare(latestVersion, 'en', { numeric: true }) > 0;
  if (latestVersion && isAbove) fail(400, 'La versión mínima no puede ser mayor que la última versión.', 'INVALID');
}

export const appVersion = domain(({ store, clock }) => {
  const [policy] = store.table(policyTable).all();
  const show = ({ _id, ...shown }: Policy) => shown;
  /** The policy for one store: its own values, and the common ones where it has none. */
  const inForce = (all: Versions, own: Versions): Versions => ({
    minVersion: own.minVersion || all.minVersion,
    latestVersion: own.latestVersion || all.latestVersion,
    message: own.message || all.message,
  });

  return {
    'GET /app-version': open(({ query }) => ({
      ...inForce(policy, policy.platforms[query.platform as 'android'] ?? none),
      season: policy.season,
    })),
    'GET /app-version/admin': only(['SUPER_ADMIN'], () => show(policy)),
    'PATCH /app-version': only(['SUPER_ADMIN'], ({ body }) => {
      const sent = body.platforms === undefined ? {} : record(body.platforms);
      const all = versions(body, policy);
      const own = PLATFORMS.map((each) => versions(record(sent[each] ?? {}), policy.platforms[each]));
      // Checks merged values, with `none` for the common ones alone: an own minimum of 2.1.0 fails
      // against a common latest of 2.0.0.
      [none, ...own].forEach((each) => needSound(inForce(all, each)));
      // The arguments are worked out before anything is copied, so a season that throws leaves the
      // policy untouched.
      Object.assign(policy, all, {
        platforms: Object.fromEntries(PLATFORMS.map((each, at) => [each, own[at]])),
        season: body.season === undefined ? policy.season : oneOf(body.season, SEASONS, 'temporada'),
        updatedAt: clock.iso(),
      });
      return show(policy);
    }),
  };
});

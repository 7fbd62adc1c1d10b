import type { SeasonMode } from '../../src/api/records';
import { DAY, domain, fail, oneOf, only, open, record, table } from '../domain';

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
const none: Versions = { minVersion: '', latestVersion: '', message: '' };

/** One record: the policy in force, which lets everybody in. */
const policyTable = table<Policy>(({ clock }) => [
  {
    ...{ minVersion: '1.0.0', latestVersion: '1.0.0', message: '' },
    platforms: { android: none, ios: none, huawei: none },
    season: 'auto',
    updatedAt: clock.iso(-20 * DAY),
  },
]);

/** The version texts that a client sends; an empty one lifts the rule. */
function versions(sent: Record<string, unknown>, former: Versions): Versions {
  const version = (key: 'minVersion' | 'latestVersion') => {
    const value = sent[key] === undefined ? former[key] : String(sent[key] ?? '').trim();
    return !value || /^\d+\.\d+\.\d+$/.test(value) ? value : fail(400, `Versión no válida: ${value}`, 'INVALID');
  };
  const message = sent.message === undefined ? former.message : String(sent.message ?? '').trim();
  if (message.length > 300) fail(400, 'El mensaje es demasiado largo.', 'INVALID');
  return { minVersion: version('minVersion'), latestVersion: version('latestVersion'), message };
}

export const appVersion = domain(({ store, clock }) => {
  const [policy] = store.table(policyTable).all();
  const show = ({ _id, ...shown }: Policy) => shown;

  return {
    'GET /app-version': open(({ query }) => {
      const own = policy.platforms[query.platform as 'android'] ?? none;
      return {
        minVersion: own.minVersion || policy.minVersion,
        latestVersion: own.latestVersion || policy.latestVersion,
        message: own.message || policy.message,
        season: policy.season,
      };
    }),
    'GET /app-version/admin': only(['SUPER_ADMIN'], () => show(policy)),
    'PATCH /app-version': only(['SUPER_ADMIN'], ({ body }) => {
      const sent = body.platforms === undefined ? {} : record(body.platforms);
      const platforms = PLATFORMS.map((each) => [each, versions(record(sent[each] ?? {}), policy.platforms[each])]);
      Object.assign(policy, versions(body, policy), {
        platforms: Object.fromEntries(platforms),
        season: body.season === undefined ? policy.season : oneOf(body.season, SEASONS, 'temporada'),
        updatedAt: clock.iso(),
      });
      return show(policy);
    }),
  };
});

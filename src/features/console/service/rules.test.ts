/*
 * Checks the pure rules behind the service screens, without rendering anything: which version
 * policies are refused and with what words, how sizes and durations are written, which resources
 * are listed, and where the panel's address leads. Expected texts are written out in Spanish, so a
 * changed translation fails here too.
 */
import { textsOf } from '../../../../tests/texts';
import type { ServerHealth } from '@/api/stats';
import { panelAddress } from './panelAddress';
import { resourcesOf, sizeOf, stateOf, timeUp } from './ServerHealthScreen/health';
import { formOf, problemOf, type PolicyForm } from './ServerHealthScreen/versionPolicy';

const t = textsOf('superadmin');

const WRONG = 'Las versiones deben tener el formato x.y.z (ej. 1.2.8)';
const ABOVE = 'La versión mínima no puede ser mayor que la última versión';
const WRONG_IN_HUAWEI = 'Las versiones de Huawei (AppGallery) deben tener el formato x.y.z (o quedar vacías)';
const ABOVE_IN_ANDROID = 'En Android (Google Play) la versión mínima no puede ser mayor que la última versión';

// Each row has a name, the global minimum and latest version, the stores' own pairs in the same
// order, and the expected problem, or undefined for a sound policy.
test.each<[string, string, string, Partial<Record<'android' | 'huawei', [string, string]>>, string | undefined]>([
  ['blanks around', ' 1.2.3 ', '1.2.3', {}, undefined],
  ['two parts', '1.2', '1.2.8', {}, WRONG],
  ['a suffix', '1.2.3-beta', '1.2.8', {}, WRONG],
  ['a letter before', '1.2.3', 'v1.2.8', {}, WRONG],
  ['nothing', '', '', {}, WRONG],
  ['ten after nine', '1.10.0', '1.9.0', {}, ABOVE],
  ['a store above the latest of all', '1.2.0', '1.2.8', { android: ['1.3.0', ''] }, ABOVE_IN_ANDROID],
  ['a store behind the minimum of all', '1.2.0', '1.2.8', { android: ['', '1.1.0'] }, ABOVE_IN_ANDROID],
  ['a store with its own pair', '1.2.0', '1.2.8', { android: ['1.3.0', '1.3.0'] }, undefined],
  ['a wrong one in a store', '1.2.0', '1.2.8', { huawei: ['1.1', ''] }, WRONG_IN_HUAWEI],
])('versions with %s', (_, minVersion, latestVersion, own, problem) => {
  // A store without a pair in the row gets empty versions, so the global ones hold there.
  const ruleOf = ([min, latest]: [string, string] = ['', '']) => ({ minVersion: min, latestVersion: latest });
  const platforms = { android: ruleOf(own.android), huawei: ruleOf(own.huawei) };
  // The row's versions replace the defaults that formOf puts in for missing global ones. Otherwise
  // the row with nothing in it would be tested as 0.0.0 and pass.
  const form: PolicyForm = { ...formOf({ platforms }), minVersion, latestVersion };
  expect(problemOf(form, t)).toBe(problem);
});

test('sizes and times are written as the operator reads them', () => {
  // The third size is one byte short of a GB: still counted in MB, but rounded up to 1024.
  expect([undefined, 0, 2 ** 30 - 1, 2 ** 30].map(sizeOf)).toEqual(['—', '0 MB', '1024 MB', '1.0 GB']);
  expect([0, 59, 3600, 90_000].map(timeUp)).toEqual(['—', '0 min', '1 h 0 min', '1 d 1 h']);
  expect(['warning', 'critical', 'unknown', undefined].map(stateOf)).toEqual(['warning', 'critical', 'ok', 'ok']);
});

test('a server tells only of what it has', () => {
  // Disk and certificate are missing on purpose, and only memory has a check. So the database is
  // listed as down but with the state "ok", and 104% stays as it is.
  const health = {
    checks: [{ key: 'memory', status: 'critical' }],
    memory: { usedPct: 104, available: 0, total: 2 ** 31, swapUsed: 0, swapTotal: 0 },
    cpu: { loadPct: 12, load1: 0.5, load5: 0.4, load15: 0.3, cores: 4 },
    mongo: { connected: false },
  } as unknown as ServerHealth;
  expect(resourcesOf(health, t).map(({ label, value, state, detail }) => [label, value, state, detail])).toEqual([
    ['Memoria', '104%', 'critical', 'Disponible 0 MB / 2.0 GB · sin swap'],
    ['CPU', '12%', 'ok', 'Carga 0.5 · 0.4 · 0.3 (4 núcleos)'],
    ['Base de datos', 'Caída', 'ok', undefined],
  ]);
  // The certificate is the last resource in the list, hence the look at the end.
  const ssl = { daysLeft: 20, validTo: '2026-03-31T15:00:00Z', autoRenew: true };
  expect(resourcesOf({ ...health, ssl }, t).at(-1)).toMatchObject({
    value: '20 días',
    detail: expect.stringMatching(/^Renovar antes del 31.mar.2026 · renovación automática$/),
  });
});

// The first two differ only in the closing slash. The third has neither "/api" at its end nor
// "api." in its host, so it just gets the path added.
test.each([
  ['https://api.telqa.example/api', 'https://app.telqa.example/supervisor'],
  ['https://api.telqa.example/api/', 'https://app.telqa.example/supervisor'],
  ['https://telqa.example/v2', 'https://telqa.example/v2/supervisor'],
])('the panel of %s is %s', (api, panel) => expect(panelAddress(api)).toBe(panel));

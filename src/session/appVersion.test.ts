/*
 * Checks the comparison of versions, the verdict drawn from a policy, and the store addresses, as
 * plain functions without a screen.
 */
import { compareVersions, getStoreUrls, getVersionStatus } from './appVersion';

test.each([
  ['1.2', '1.2.0', 0],
  ['1.2.3-beta', '1.2.3', 0],
  ['1.2.3.9', '1.2.3', 0],
  ['1.10.0', '1.9.9', 1],
  ['2.0.0', '1.9.9', 1],
  ['', '0.0.1', -1],
])('version %s against %s', (a, b, order) => expect(compareVersions(a, b)).toBe(order));

// The last row has an unknown version: it passes even where 9.0.0 is required, with a warning that
// is silenced here.
test.each([
  ['1.2.7', { minVersion: '1.2.8' }, 'blocked'],
  ['1.2.7', { minVersion: '1.2.7', latestVersion: '1.2.8' }, 'outdated'],
  ['1.2.7', { minVersion: '1.2.7', latestVersion: '1.2.7' }, 'ok'],
  ['1.2.7', { minVersion: '', latestVersion: '' }, 'ok'],
  ['0.0.0', { minVersion: '9.0.0' }, 'ok'],
])('%s under %j is %s', (version, policy, status) => {
  jest.spyOn(console, 'warn').mockImplementation(() => undefined);
  expect(getVersionStatus(version, policy)).toBe(status);
});

// The second check holds only while the configuration has no `HUAWEI_APP_ID`; with one, the
// fallback is the app's own page.
test("each distribution leads to its own store; without an app number, to Huawei's search", () => {
  expect(getStoreUrls('play').primary).toMatch('play.google.com');
  expect(getStoreUrls('huawei').fallback).toMatch('appgallery.huawei.com/search/');
});

/*
 * Runs Expo's own prebuild in a temporary project that is linked to this one, then reads the
 * Android files it wrote. The first test makes the project twice in the same folder with different
 * settings, so that it sees both what arrives and what has to go again. The second makes no
 * project: it calls `addLines` on a text that lacks the place to add to.
 */
import { execFileSync } from 'node:child_process';
import { copyFileSync, mkdtempSync, readFileSync, rmSync, symlinkSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join, resolve } from 'node:path';
import { addLines } from './plugins';

const root = resolve(__dirname, '../..');
const project = mkdtempSync(join(tmpdir(), 'prebuild-'));
// The links in the folder are removed as links, so the real `node_modules`, assets and scripts
// stay.
afterAll(() => rmSync(project, { recursive: true, force: true }));

/** Makes the Android project, beside the one that somebody may be working with. */
function prebuild(settings: Record<string, string>, ...options: string[]) {
  // Public settings of the shell are dropped, so that those of the test alone count. A web origin
  // set there would otherwise replace the default host that the second run expects.
  const env = Object.fromEntries(Object.entries(process.env).filter(([name]) => !name.startsWith('EXPO_PUBLIC_')));
  // A failed prebuild throws here and ends the test. Its output is held back and not mixed with
  // that of Jest.
  execFileSync(
    process.execPath,
    [join(root, 'node_modules/expo/bin/cli'), 'prebuild', '--platform', 'android', '--no-install', ...options],
    {
      cwd: project,
      env: { ...env, NODE_ENV: 'production', CI: '1', EXPO_OFFLINE: '1', EXPO_NO_TELEMETRY: '1', ...settings },
      stdio: 'pipe',
    },
  );
}
const read = (file: string) => readFileSync(join(project, 'android', file), 'utf8');
/**
 * Splitting gives one piece more than there are matches: "a-b-c" at "-" gives three pieces, so
 * two.
 */
const times = (text: string, part: string) => text.split(part).length - 1;

test('the settings arrive in the Android project, and none stays when it is made over an earlier one', () => {
  // These are read through links, while the files below are copies: what prebuild or the test
  // writes to them doesn't reach the repository.
  for (const name of ['node_modules', 'assets', 'scripts']) symlinkSync(join(root, name), join(project, name));
  for (const name of ['package.json', 'app.config.js']) copyFileSync(join(root, name), join(project, name));
  // Its pictures, in all their sizes, would take most of the time.
  const withoutPictures = (_: string, value: unknown) =>
    typeof value === 'string' && value.endsWith('.png') ? undefined : value;
  // A reviver that returns undefined removes the key, so the settings go on without those
  // pictures.
  const { expo } = JSON.parse(readFileSync(join(root, 'app.json'), 'utf8'), withoutPictures) as { expo: object };
  writeFileSync(join(project, 'app.json'), JSON.stringify({ expo: { ...expo, version: '2.10.3' } }));
  writeFileSync(join(project, 'google-services.json'), '{"project_info":{}}');

  prebuild({
    EXPO_PUBLIC_API_URL: 'http://192.168.1.7:4000/api',
    EXPO_PUBLIC_WEB_ORIGIN: 'https://torres.pa',
    EXPO_PUBLIC_MAPS_KEY: 'key of the maps',
  });
  const manifest = read('app/src/main/AndroidManifest.xml');
  for (const part of ['usesCleartextTraffic="true"', 'android:host="torres.pa"', 'key of the maps', '"whatsapp"']) {
    expect(manifest).toContain(part);
  }
  expect(read('app/google-services.json')).toContain('project_info');
  const gradle = read('app/build.gradle');
  expect(gradle).toContain("apply plugin: 'com.google.gms.google-services'");
  // The code is made of the version's three parts: 2 × 1,000,000 + 10 × 1,000 + 3 = 2010003.
  expect(gradle).toMatch(/versionCode 2010003\s+versionName "2.10.3"/);
  // Gradle takes the path from the folder of `build.gradle`, so it is followed from `android/app`,
  // to show that it leads to an existing file.
  const [, signing] = /^apply from: '(.+)'$/m.exec(gradle)!;
  expect(readFileSync(join(project, 'android/app', signing), 'utf8')).toContain('signingConfigs.release');
  const [activity, application] = ['MainActivity', 'MainApplication'].map((name) =>
    read(`app/src/main/java/com/telqa/home/${name}.kt`),
  );
  // `[^}]+` can't pass a closing brace, so `setIntent` has to stand in the body of this very
  // method.
  expect(activity).toMatch(/onNewIntent\(intent: Intent\)[^}]+setIntent\(intent\)/);
  expect(activity.indexOf('intent = Intent(Intent.ACTION_MAIN)')).toBeLessThan(activity.indexOf('super.onCreate('));
  expect(application).toContain('MODE_NIGHT_YES');
  const properties = read('gradle.properties');
  expect(properties).toMatch(/^AsyncStorage_db_size_in_MB=50$/m);

  // Without cleaning, this run works on the files of the first. The web origin isn't set now, so
  // the host falls back to the default.
  prebuild({ EXPO_PUBLIC_API_URL: 'https://api.torres.pa/api' }, '--no-clean');
  const next = read('app/src/main/AndroidManifest.xml');
  expect(next).not.toContain('usesCleartextTraffic');
  expect(next).toContain('android:host="app.telqahome.com"');
  expect(times(next, '"whatsapp"')).toBe(1);
  // Equal texts show that the added lines were recognised and not added a second time.
  expect(read('app/build.gradle')).toBe(gradle);
  expect(read('gradle.properties')).toBe(properties);
  expect(read('app/src/main/java/com/telqa/home/MainActivity.kt')).toBe(activity);
});

test('a generated file that is written otherwise stops the build, and says so', () => {
  const addition = { file: 'MainActivity.kt', tag: 'link', place: /super\.onCreate\(/, lines: 'x' };
  // The text has the class but no `super.onCreate(`, so the merge finds no match and `addLines`
  // throws its own message, with the file and the place in it.
  expect(() => addLines('class MainActivity', addition)).toThrow(/MainActivity\.kt no longer has .*onCreate/);
});

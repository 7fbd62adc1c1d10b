// Builds the Android app as users get it, always from scratch: Gradle would reuse parts of an earlier build, even if a
// setting or a text has changed since.
import { spawnSync } from 'node:child_process';
import { existsSync } from 'node:fs';
import { join, resolve } from 'node:path';
import { fileURLToPath } from 'node:url';

const root = fileURLToPath(new URL('..', import.meta.url));
const android = join(root, 'android');
const isWindows = process.platform === 'win32';
const env = { ...process.env, NODE_ENV: 'production', EXPO_NO_GIT_STATUS: '1' };

function run(command, args, options) {
  const { status, error } = spawnSync(command, args, { stdio: 'inherit', env, ...options });
  if (error) console.error(error.message);
  if (status !== 0) process.exit(status ?? 1);
}

/** Ends the run before `android/` is removed, and with it what an earlier release left there. */
function giveUp(reason) {
  console.error(`${reason} The README says how to sign a release.`);
  process.exit(1);
}

const unset = ['ANDROID_KEYSTORE', 'ANDROID_KEYSTORE_PASSWORD', 'ANDROID_KEY_ALIAS'].filter(
  (name) => !process.env[name],
);
if (unset.length) giveUp(`A release needs the key to sign it with: set ${unset.join(', ')}.`);
const keystore = resolve(root, process.env.ANDROID_KEYSTORE);
if (!existsSync(keystore)) giveUp(`There is no key to sign the release with at ${keystore}.`);

const isHuawei = process.env.EXPO_PUBLIC_DISTRIBUTION === 'huawei';
const pushFile = isHuawei ? 'agconnect-services.json' : 'google-services.json';
const missing = [
  !existsSync(join(root, pushFile)) && pushFile,
  !isHuawei && !process.env.EXPO_PUBLIC_PUSH_PROJECT_ID && 'EXPO_PUBLIC_PUSH_PROJECT_ID',
].filter(Boolean);
const warning = missing.length > 0 && `This release will have no push notifications: ${missing.join(' and ')} missing.`;
if (warning) console.warn(warning);

const expo = join(root, 'node_modules', 'expo', 'bin', 'cli');
run(process.execPath, [expo, 'prebuild', '--platform', 'android', '--clean', '--no-install'], { cwd: root });
run(isWindows ? 'gradlew.bat' : './gradlew', [':app:bundleRelease', ':app:assembleRelease'], {
  cwd: android,
  shell: isWindows,
});

const outputs = join(android, 'app', 'build', 'outputs');
console.log(`
For a store:         ${join(outputs, 'bundle', 'release', 'app-release.aab')}
For a phone at hand: ${join(outputs, 'apk', 'release', 'app-release.apk')}`);
if (warning) console.warn(warning);

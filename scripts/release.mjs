// Builds the Android app as users get it, always from scratch: Gradle would reuse parts of an earlier build, even if a
// setting or a text has changed since.
import { spawnSync } from 'node:child_process';
import { existsSync } from 'node:fs';
import { join } from 'node:path';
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

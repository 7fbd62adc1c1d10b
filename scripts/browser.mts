// Sees to it that the browser tests have a browser. On Debian, as root, it installs one.
import { spawnSync } from 'node:child_process';
import { existsSync } from 'node:fs';
import { launchBrowser } from '../tests/browser/launch';

/**
 * Starts a browser and closes it again: one that is installed but can't start counts as missing.
 */
const hasBrowser = async () => {
  const browser = await launchBrowser().catch(() => undefined);
  await browser?.close();
  return !!browser;
};

let found = await hasBrowser();
if (!found && process.getuid?.() === 0 && existsSync('/usr/bin/apt-get')) {
  console.log('Installing Chromium for the browser tests …');
  const env = { ...process.env, DEBIAN_FRONTEND: 'noninteractive' };
  const install = 'apt-get install -y -qq';
  // Tries the smaller headless package first and the whole of Chromium if that one can't be
  // installed.
  const command = `apt-get update -qq && (${install} chromium-headless-shell || ${install} chromium)`;
  spawnSync('sh', ['-c', command], { env, stdio: 'ignore' });
  // The outcome of the installation isn't looked at, so only another start tells whether it
  // helped.
  found = await hasBrowser();
}
if (!found) {
  console.error('The browser tests need Chrome, Edge or Chromium: install one of them, then run this again.');
  process.exit(1);
}

// Sees to it that the browser tests have a browser: Chrome, Edge or Chromium. On Debian, as root, it installs one.
import { spawnSync } from 'node:child_process';
import { existsSync } from 'node:fs';

/**
 * Asks the shell, whose status is 0 only if it knows the command. Where there is no sh, the status
 * is null and the answer is no.
 */
const onPath = (name) => spawnSync('sh', ['-c', `command -v ${name}`]).status === 0;
const KNOWN = [
  '/Applications/Google Chrome.app',
  '/Applications/Microsoft Edge.app',
  `${process.env.PROGRAMFILES}\\Google\\Chrome\\Application\\chrome.exe`,
  `${process.env['PROGRAMFILES(X86)']}\\Microsoft\\Edge\\Application\\msedge.exe`,
];
/**
 * A function, because the answer is needed again after installing.
 */
const found = () =>
  KNOWN.some((path) => existsSync(path)) ||
  ['google-chrome', 'google-chrome-stable', 'microsoft-edge', 'chromium', 'chromium-browser'].some(onPath);

// Windows has no getuid, so the optional call gives undefined there and the installation is
// skipped.
if (!found() && process.getuid?.() === 0 && onPath('apt-get')) {
  console.log('Installing Chromium for the browser tests …');
  const env = { ...process.env, DEBIAN_FRONTEND: 'noninteractive' };
  spawnSync('sh', ['-c', 'apt-get update -qq && apt-get install -y -qq chromium'], { env, stdio: 'ignore' });
}
if (!found()) {
  console.error('The browser tests need Chrome, Edge or Chromium: install one of them, then run this again.');
  process.exit(1);
}

import { execSync } from 'node:child_process';
import { chromium, type Browser } from 'playwright-core';

/**
 * On Linux, where the PATH names them all. Launching one that is missing would leave an empty folder behind. The first is
 * Chromium without its own windows, which needs clearly less processor time.
 */
function onPath(): string | undefined {
  const names = ['chromium-headless-shell', 'google-chrome', 'microsoft-edge', 'chromium', 'chromium-browser'];
  try {
    return execSync(names.map((name) => `command -v ${name}`).join(' || '), { encoding: 'utf8' }).trim();
  } catch {
    return undefined;
  }
}

/** The Chrome, Edge or Chromium that this machine has; tests bring no browser of their own. */
export function launchBrowser(more: string[] = []): Promise<Browser> {
  const args = ['--disable-background-networking', '--disable-component-update', '--disable-sync', ...more];
  const executablePath = onPath();
  if (executablePath) return chromium.launch({ executablePath, args });
  return chromium.launch({ channel: 'chrome', args }).catch(() => chromium.launch({ channel: 'msedge', args }));
}

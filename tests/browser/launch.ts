import { execSync } from 'node:child_process';
import { chromium, type Browser } from 'playwright-core';

function onPath(): string | undefined {
  try {
    return execSync('command -v chromium || command -v chromium-browser', { encoding: 'utf8' }).trim();
  } catch {
    return undefined;
  }
}

/** The Chrome, Edge or Chromium that this machine has; tests bring no browser of their own. */
export async function launchBrowser(more: string[] = []): Promise<Browser> {
  const args = ['--disable-background-networking', '--disable-component-update', '--disable-sync', ...more];
  for (const channel of ['chrome', 'msedge']) {
    try {
      return await chromium.launch({ channel, args });
    } catch {
      // Not installed: try the next one.
    }
  }
  return chromium.launch({ executablePath: onPath(), args });
}

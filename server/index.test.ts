/** @jest-environment node */
import { spawn } from 'node:child_process';
import path from 'node:path';

test('the server starts by itself, and prints an address for each way into the building', async () => {
  const server = spawn(process.execPath, ['--import', 'tsx', path.join(__dirname, 'index.ts')], {
    cwd: __dirname, // any folder will do
    env: { ...process.env, PORT: '0' },
    stdio: ['ignore', 'pipe', 'inherit'],
  });
  let said = '';
  // Output arrives in pieces that may split an address, so they are joined before the search.
  // Killing the server ends its stdout, and with it this loop.
  for await (const part of server.stdout) {
    said += part;
    if (said.includes('/api/dev/outbox')) server.kill();
  }
  for (const way of ['/registro/', '/activar/', '/registro-residente/']) expect(said).toContain(way);
});

// The whole system on this machine: builds the web app if a source is newer, then starts the local server.
import { spawn } from 'node:child_process';
import { fileURLToPath } from 'node:url';
import './build-web.mjs';

const root = fileURLToPath(new URL('..', import.meta.url));
const server = spawn(process.execPath, ['--import', 'tsx', 'server/index.ts'], { cwd: root, stdio: 'inherit' });
for (const signal of ['SIGINT', 'SIGTERM']) process.on(signal, () => server.kill(signal));
server.on('exit', (code) => process.exit(code ?? 0));

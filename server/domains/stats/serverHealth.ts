import { readFileSync, statfsSync } from 'node:fs';
import { availableParallelism, freemem, hostname, loadavg, totalmem } from 'node:os';
import type { ServerHealth } from '@/api/stats';

/** Limits in percent for memory and disk, and for processors, whose load can exceed 100 %. */
const FULL = { warning: 80, critical: 92 };
const BUSY = { warning: 100, critical: 200 };

const SEVERITY = ['ok', 'warning', 'critical'] as const;
type State = (typeof SEVERITY)[number];
const stateOf = (percent: number, { warning, critical } = FULL): State =>
  percent >= critical ? 'critical' : percent >= warning ? 'warning' : 'ok';

const percentOf = (part: number, total: number) => (total ? Math.round((part / total) * 100) : 0);

/** Memory in bytes. Linux also tells the swap, and how much memory is really available, which Node doesn't. */
function memoryNow() {
  let told = '';
  try {
    told = readFileSync('/proc/meminfo', 'utf8');
  } catch {
    // Not Linux: Node's figures are used instead.
  }
  const line = (name: string) => {
    const kilobytes = new RegExp(`^${name}:\\s+(\\d+)`, 'm').exec(told)?.[1];
    return kilobytes === undefined ? undefined : Number(kilobytes) * 1024;
  };
  const total = line('MemTotal') ?? totalmem();
  const available = line('MemAvailable') ?? freemem();
  const swapTotal = line('SwapTotal') ?? 0;
  const swapUsed = swapTotal - (line('SwapFree') ?? swapTotal);
  return { usedPct: percentOf(total - available, total), available, total, swapUsed, swapTotal };
}

function diskNow(): ServerHealth['disk'] {
  try {
    const { blocks, bavail, bsize } = statfsSync(process.cwd());
    return { usedPct: percentOf(blocks - bavail, blocks), available: bavail * bsize, total: blocks * bsize };
  } catch {
    return undefined;
  }
}

/**
 * The state of the machine. The app also expects a database (`mongo`): this server keeps its records in memory, so that
 * is always fine.
 */
export function healthNow(timestamp: string): ServerHealth {
  const [memory, disk, cores] = [memoryNow(), diskNow(), availableParallelism()];
  const [load1, load5, load15] = loadavg().map((load) => Math.round(load * 100) / 100);
  const cpu = { loadPct: percentOf(load1, cores), load1, load5, load15, cores };
  const checks: { key: string; status: State }[] = [
    { key: 'memory', status: stateOf(memory.usedPct) },
    ...(disk ? [{ key: 'disk', status: stateOf(disk.usedPct) }] : []),
    { key: 'cpu', status: stateOf(cpu.loadPct, BUSY) },
    { key: 'mongo', status: 'ok' },
  ];
  return {
    status: SEVERITY[Math.max(...checks.map(({ status }) => SEVERITY.indexOf(status)))],
    host: hostname(),
    checks,
    memory,
    disk,
    cpu,
    mongo: { connected: true },
    node: process.version,
    process: { pid: process.pid, rss: process.memoryUsage.rss() },
    uptimeSec: Math.floor(process.uptime()),
    timestamp,
  };
}

/*
 * Turns the server's raw measurements into what the health screen shows. Statuses are narrowed to
 * three states, each with its look, while bytes and seconds become short texts. These helpers come
 * together in the function that builds the list of resources, where parts the server didn't report
 * are left out.
 */
import type { ServerHealth } from '@/api/stats';
import { COLORS } from '@/config/theme';
import { formatDate } from '@/i18n/format';
import type { Translate } from '@/i18n/text';
import type { IconName } from '@/kit/Icon';
import type { Tone } from '@/kit/values/status';

type HealthState = 'ok' | 'warning' | 'critical';
/** Any other status counts as "ok". */
export const stateOf = (status?: string): HealthState =>
  status === 'warning' || status === 'critical' ? status : 'ok';

export const LOOKS: Record<HealthState, { tone: Tone; color: string; icon: IconName }> = {
  ok: { tone: 'success', color: COLORS.success, icon: 'circle-check' },
  warning: { tone: 'warning', color: COLORS.warning, icon: 'triangle-alert' },
  critical: { tone: 'danger', color: COLORS.danger, icon: 'circle-x' },
};

const MB = 1024 ** 2;
const GB = 1024 ** 3;
export function sizeOf(bytes?: number | null): string {
  // Zero is a real size and gives "0 MB"; only a missing one gets the dash.
  if (bytes === undefined || bytes === null) return '—';
  // The unit is chosen before rounding, so one byte less than a GB reads "1024 MB".
  return bytes >= GB ? `${(bytes / GB).toFixed(1)} GB` : `${(bytes / MB).toFixed(0)} MB`;
}

/** "2 d 5 h", "5 h 12 min" or "12 min". */
export function timeUp(seconds?: number): string {
  // Zero seconds count as unknown too.
  if (!seconds) return '—';
  const minutes = Math.floor(seconds / 60);
  const hours = Math.floor(minutes / 60);
  // Minutes are dropped from a full day on: 90,000 s are 1,500 min or 25 h, which gives "1 d 1 h".
  if (hours >= 24) return `${Math.floor(hours / 24)} d ${hours % 24} h`;
  return hours ? `${hours} h ${minutes % 60} min` : `${minutes} min`;
}

export interface Resource {
  icon: IconName;
  label: string;
  state: HealthState;
  value: string;
  /** How much of it is in use, where that can be told. */
  percent?: number;
  detail?: string;
}

/** What the server measures of itself. */
export function resourcesOf(health: ServerHealth, t: Translate<'superadmin'>): Resource[] {
  const { checks, memory, disk, cpu, mongo, ssl } = health;
  // A resource without a check of its own, or without any checks at all, counts as "ok".
  const state = (key: string) => stateOf(checks?.find((each) => each.key === key)?.status);
  // Spread into a resource, this sets the text and the bar from one number, without limiting it to
  // 100.
  const percent = (value: number) => ({ value: `${value}%`, percent: value });
  const swap = memory.swapTotal ? `swap ${sizeOf(memory.swapUsed)}/${sizeOf(memory.swapTotal)}` : t('health.noSwap');
  const loads = [cpu.load1, cpu.load5, cpu.load15].join(' · ');
  // The order here is the order on the screen. Disk and certificate are undefined when not
  // reported, and the filter at the end drops them.
  const all: (Resource | undefined)[] = [
    {
      icon: 'memory-stick',
      label: t('health.memory'),
      state: state('memory'),
      ...percent(memory.usedPct),
      detail: `${t('health.available')} ${sizeOf(memory.available)} / ${sizeOf(memory.total)} · ${swap}`,
    },
    disk && {
      icon: 'hard-drive',
      label: t('health.disk'),
      state: state('disk'),
      ...percent(disk.usedPct),
      detail: `${t('health.free')} ${sizeOf(disk.available)} / ${sizeOf(disk.total)}`,
    },
    {
      icon: 'cpu',
      label: t('health.cpu'),
      state: state('cpu'),
      ...percent(cpu.loadPct),
      detail: `${t('health.load')} ${loads} (${cpu.cores} ${t('health.cores')})`,
    },
    {
      icon: 'database',
      label: t('health.mongo'),
      state: state('mongo'),
      value: mongo.connected ? t('health.connected') : t('health.down'),
    },
    ssl && {
      icon: 'lock',
      label: t('health.ssl'),
      state: state('ssl'),
      value: t('health.sslDays', { count: ssl.daysLeft }),
      detail: [`${t('health.sslRenew')} ${formatDate(ssl.validTo)}`, ssl.autoRenew && t('health.sslAuto')]
        .filter(Boolean)
        .join(' · '),
    },
  ];
  return all.filter((each) => !!each);
}

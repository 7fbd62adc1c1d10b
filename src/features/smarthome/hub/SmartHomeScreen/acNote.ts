import type { ClimateAc } from '../../../../api/records';
import { formatTime } from '../../../../i18n/format';
import type { Translate } from '../../../../i18n/text';
import { programSummary } from '../../../../kit/programSummary';

/** Why an air conditioner is on right now, else what it does by itself; nothing for any other device. */
export function acNote(deviceId: string, climates: ClimateAc[], t: Translate<'smarthome'>): string | undefined {
  const ac = climates.find(({ id }) => id === deviceId);
  const { on, windowEnd, kind } = ac?.state ?? {};
  if (on && windowEnd) return t(`climate.program.${kind || 'reservation'}`, { time: formatTime(windowEnd) });
  return ac && programSummary(ac, t);
}

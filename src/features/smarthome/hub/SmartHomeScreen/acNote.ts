import type { ClimateAc } from '@/api/smartHome';
import type { Translate } from '@/i18n/text';
import { programSummary } from '@/kit/values/programSummary';
import { programLine } from '../../climate/status';

/** Why an air conditioner is on right now, else its programme in short; undefined for any other device. */
export function acNote(deviceId: string, climates: ClimateAc[], t: Translate<'smarthome'>): string | undefined {
  const ac = climates.find(({ id }) => id === deviceId);
  return ac && (programLine(ac.state, t) ?? programSummary(ac, t));
}

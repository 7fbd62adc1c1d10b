import type { ClimateAc } from '@/api/smartHome';
import type { Translate } from '@/i18n/text';

type Programme = Pick<ClimateAc, 'spaces' | 'config'>;

/** What an air conditioner does by itself, in one line: "Sala de yoga: horario con 2 franjas · apaga cada hora". */
export function programSummary({ spaces = [], config }: Programme, t: Translate<'smarthome'>): string {
  const { enabled, preMinutes, targetTemp, scheduleEnabled, schedules = [], hourlyOff, freeRun } = config;
  const parts = [
    enabled &&
      spaces.length > 0 &&
      t('climate.summary.reservations', { min: preMinutes, temp: String(targetTemp).replace('.', ',') }),
    scheduleEnabled && t('climate.summary.schedule', { count: schedules.length }),
    hourlyOff && t('climate.summary.hourly'),
    freeRun && t('climate.summary.freeRun'),
  ].filter(Boolean);
  const areas = spaces.map(({ name }) => name).join(', ');
  return (areas && `${areas}: `) + (parts.join(' · ') || t('climate.summary.manual'));
}

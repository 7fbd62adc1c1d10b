/*
 * Turns the raw status of a device into what the screen shows: sensor figures, a brightness and
 * rows of text. The functions are pure and take the translator as an argument, so they can run
 * without a screen. They go by which codes are present in the status, since devices differ in what
 * they report.
 */
import type { AcStatus, DeviceStatus } from '@/api/smartHome';
import { COLORS } from '@/config/theme';
import type { Translate } from '@/i18n/text';
import type { IconName } from '@/kit/Icon';

type T = Translate<'smarthome'>;

/** Assumed where an air conditioner's settings can't be read. */
export const AC_STATUS_FALLBACK: AcStatus = { power: 0, mode: 0, temp: 24, wind: 0 };

/**
 * `value` is the number found in `AcStatus.mode`, and `key` completes the translation key
 * `ac.mode.…`; a changed key needs its text changed too.
 */
export const AC_MODES = [
  { value: 0, key: 'cool', icon: 'snowflake', color: COLORS.info },
  { value: 1, key: 'heat', icon: 'flame', color: COLORS.danger },
  { value: 2, key: 'auto', icon: 'refresh-cw', color: COLORS.success },
  { value: 3, key: 'fan', icon: 'wind', color: COLORS.textSecondary },
  { value: 4, key: 'dry', icon: 'droplets', color: COLORS.warning },
] as const satisfies { value: number; key: string; icon: IconName; color: string }[];

export const AC_FAN_SPEEDS = [
  { value: 0, key: 'auto' },
  { value: 1, key: 'low' },
  { value: 2, key: 'medium' },
  { value: 3, key: 'high' },
] as const;

/** The brightness, from 10 to 1000; undefined for a device that can't be dimmed. */
export function brightnessOf(status: DeviceStatus): { code: string; value: number } | undefined {
  // Looks for presence and not for a usable value, so the newer code is chosen even when it holds
  // null.
  const code = ['bright_value_v2', 'bright_value'].find((each) => each in status);
  // Null, or text that is no number, becomes 0 and not NaN.
  return code ? { code, value: Number(status[code]) || 0 } : undefined;
}

/** Some sensors report tenths of a degree. */
const degrees = (value: number) => `${(value > 100 ? value / 10 : value).toFixed(1)}°C`;

/**
 * Zero is deliberately not empty: it is a valid reading.
 */
const isEmpty = (value: unknown) => value === null || value === undefined || value === '';

export function sensorReadings(status: DeviceStatus, t: T) {
  const { va_temperature: temperature, va_humidity: humidity } = status;
  const readings: { label: string; value: string; icon: IconName }[] = [];
  // A code that is present without a value still gets its tile, with dashes; an absent code gets
  // none.
  if ('va_temperature' in status) {
    const value = isEmpty(temperature) ? '--°C' : degrees(Number(temperature));
    readings.push({ label: t('control.sensor.temperature'), value, icon: 'thermometer' });
  }
  if ('va_humidity' in status) {
    const value = `${isEmpty(humidity) ? '--' : humidity}%`;
    readings.push({ label: t('control.sensor.humidity'), value, icon: 'droplets' });
  }
  return readings;
}

/** A data point as the operator reads it. */
function technicalValue(code: string, value: unknown, t: T): string {
  if (typeof value === 'boolean') return t(value ? 'state.on' : 'state.off');
  // 245 under `temp_set` becomes 24.5°C, whereas 24 stays plain "24" without a unit.
  if (typeof value === 'number' && value > 100 && code.includes('temp')) return degrees(value);
  // Null counts as an object here and is written as "null".
  return typeof value === 'object' ? JSON.stringify(value) : String(value);
}

/** Every data point of a device, and how an air conditioner is set. */
export function technicalRows(status: DeviceStatus, ac: AcStatus | undefined, t: T): [code: string, value: string][] {
  const rows = Object.entries(status).map(([code, value]): [string, string] => [code, technicalValue(code, value, t)]);
  if (!ac) return rows;
  // A mode outside the table has no translation, so its number is shown.
  const mode = AC_MODES.find(({ value }) => value === ac.mode);
  return [
    ...rows,
    ['ac_power', t(ac.power === 1 ? 'state.on' : 'state.off')],
    ['ac_temp', `${ac.temp}°C`],
    ['ac_mode', mode ? t(`ac.mode.${mode.key}`) : String(ac.mode ?? '—')],
  ];
}

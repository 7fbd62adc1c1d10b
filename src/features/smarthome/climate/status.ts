import type { ClimateAc, ClimateReadings } from '@/api/smartHome';
import { formatTime } from '@/i18n/format';
import type { Translate } from '@/i18n/text';
import { roundTemp } from './temperature';

type T = Translate<'smarthome'>;

const FANS = ['auto', 'bajo', 'medio', 'alto'] as const;
/** How many actions are shown. */
const LATEST = 10;

/** The areas that an air conditioner cools; its own name where it has none. */
export const areaOf = ({ spaces = [], name }: Pick<ClimateAc, 'spaces' | 'name'>) =>
  spaces.map((space) => space.name).join(', ') || name;

/** "Ahora: aire en 23 °C · ventilador automático · área a 24,5 °C" */
export function liveLine({ on, setpoint, fan, roomTemp }: ClimateReadings, t: T): string {
  const known = FANS.find((each) => each === fan);
  return [
    on ? t('climate.now', { temp: setpoint }) : t('climate.nowOff'),
    on && fan && t('climate.fan', { fan: known ? t(`climate.fanNames.${known}`) : fan }),
    typeof roomTemp === 'number' && t('climate.room', { temp: roundTemp(roomTemp) }),
  ]
    .filter(Boolean)
    .join(' · ');
}

/** What keeps an air conditioner on (a booking, the schedule, a timed run) and until when; undefined for none. */
export const programLine = (state: ClimateAc['state'], t: T): string | undefined =>
  state?.on && state.windowEnd
    ? t(`climate.program.${state.kind || 'reservation'}`, { time: formatTime(state.windowEnd) })
    : undefined;

/** Shown while the thermostat cools as fast as it can; else empty. */
export function accelerationLine({ thermostat }: ClimateReadings, t: T): string {
  if (!thermostat?.accelerating) return '';
  const { min, max, ready = 0 } = thermostat;
  const temp = roundTemp((min + max) / 2);
  return ready > Date.now()
    ? t('climate.acceleratingReady', { temp, time: formatTime(ready) })
    : t('climate.accelerating', { temp });
}

/** The latest commands that an air conditioner was sent, the newest first. */
export function actionsOf({ state, live }: Pick<ClimateAc, 'state' | 'live'>, t: T) {
  const sent = (state?.lastActions ?? []).map(({ at, ok, detail = '' }) => ({ time: Date.parse(at), ok, detail }));
  const adjusted = (live?.thermostat?.adjustments ?? []).map(({ at, detail, reason }) => ({
    time: at,
    ok: true,
    detail: t('climate.adjustment', { detail, reason }),
  }));
  return [...sent, ...adjusted]
    .sort((a, b) => b.time - a.time)
    .slice(0, LATEST)
    .map(({ time, ok, detail }) => ({ ok, line: `${formatTime(time)} · ${ok ? '' : t('climate.failed')}${detail}` }));
}

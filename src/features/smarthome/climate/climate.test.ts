/*
 * Checks the rules for temperatures, programmes and status lines without drawing a screen. For
 * programmes, `valuesOf` turns a stored config into form values, which are changed and then judged
 * by `brokenRule` or turned back by `configOf`. Status lines are compared with the Spanish texts
 * behind `t`. The cases share `config`, `slot` and `thermostat` and spread them into copies where
 * something differs.
 */
import { textsOf } from '../../../../tests/texts';
import type { ClimateConfig } from '@/api/smartHome';
import { brokenRule, configOf, newSlot, valuesOf, type ProgramValues } from './programForm';
import { accelerationLine, actionsOf, liveLine, programLine } from './status';
import { isInRange, keepTemp, readTemp } from './temperature';

const t = textsOf('smarthome');

// Only the first comma becomes a point, so '23,5,1' is read as '23.5,1', which is NaN. The empty
// text is read as 0 and fails for being below 16.
test.each([
  ['23,5', 23.5],
  ['23.5', 23.5],
  ['16', 16],
  ['30', 30],
  ['15,9', null],
  ['30,1', null],
  ['2.3.5', null],
  ['23,5,1', null],
  ['', null],
])('the temperature "%s"', (text, expected) => {
  const temp = readTemp(text);
  expect(isInRange(temp) ? temp : null).toBe(expected);
});

// Characters are judged one by one, so the last point stays. '23,5.' can be typed, but `readTemp`
// makes it NaN.
test('a temperature field takes digits, points and commas', () => expect(keepTemp('-23,5 °C.')).toBe('23,5.'));

/**
 * The 23,5 °C expected below is the middle of these limits: (23 + 24) / 2.
 */
const thermostat = { min: 23, max: 24, accelerating: true };
test('what an air conditioner does now', () => {
  const live = { on: true, setpoint: 23.5, fan: 'alto', roomTemp: 22.46 };
  expect(liveLine(live, t)).toBe('Ahora: aire en 23.5 °C · ventilador alto · área a 22,5 °C');
  expect(liveLine({ on: true, setpoint: 24, fan: 'turbo', roomTemp: null }, t)).toMatch(/24 °C · ventilador turbo$/);
  expect(liveLine({ ...live, on: false, roomTemp: 24 }, t)).toBe('Ahora: aire apagado · área a 24 °C');

  const windowEnd = '2027-03-08T15:00:00-05:00';
  expect(programLine({ on: true, windowEnd }, t)).toMatch(/^Encendido por una reserva hasta las 0?3:00/);
  expect([programLine({ on: true }, t), programLine(undefined, t)]).toEqual([undefined, undefined]);

  // A `ready` that has just passed names no time any more; one that lies a minute ahead does.
  expect(accelerationLine({ on: true, thermostat: { ...thermostat, ready: Date.now() - 1 } }, t)).toBe(
    'Acelerando para llegar a 23,5 °C',
  );
  expect(accelerationLine({ on: true, thermostat: { ...thermostat, ready: Date.now() + 60_000 } }, t)).toMatch(
    /23,5 °C a las \d/,
  );
});

test('the ten latest actions, those of the thermostat among them', () => {
  const at = (minute: number) => new Date(Date.UTC(2027, 2, 8, 15, minute));
  const actions = actionsOf(
    {
      state: {
        on: true,
        lastActions: Array.from({ length: 10 }, (_, minute) => ({
          at: at(minute).toISOString(),
          ok: minute !== 9,
          detail: `orden ${minute}`,
        })),
      },
      live: {
        on: true,
        thermostat: {
          ...thermostat,
          adjustments: [{ at: at(10).getTime(), detail: 'ventilador alto', reason: 'calor' }],
        },
      },
    },
    t,
  );
  // Ten commands at minutes 0 to 9 and one adjustment at minute 10 make eleven. Newest first and
  // cut to ten, the list loses minute 0, so 'orden 1' comes last.
  expect(actions).toHaveLength(10);
  expect(actions[0].line).toMatch(/10:10.* · Termostato: ventilador alto — calor$/);
  expect(actions[1]).toMatchObject({ ok: false, line: expect.stringMatching(/10:09.* · No se pudo: orden 9$/) });
  expect(actions[9].line).toMatch(/orden 1$/);
});

const config: ClimateConfig = {
  spaceIds: ['yoga'],
  enabled: true,
  preMinutes: 15,
  postMinutes: 0,
  targetTemp: 23.5,
  scheduleEnabled: false,
  schedules: [],
  hourlyOff: false,
  freeRun: true,
};
const slot = newSlot();

// The first broken rule counts: empty minutes together with 31 degrees give 'minutes'.
// `brokenRule` goes by `enabled` and not by the areas, so an empty `spaceIds` doesn't excuse an
// empty temperature. 22:00 to 02:00 passes because start and end only have to differ; 08:00 to
// 08:00 doesn't.
test.each<[Partial<ProgramValues>, string | undefined]>([
  [{}, undefined],
  [{ preMinutes: '0', postMinutes: '180' }, undefined],
  [{ postMinutes: '181' }, 'minutes'],
  [{ preMinutes: '', targetTemp: '31' }, 'minutes'],
  [{ targetTemp: '' }, 'temp'],
  [{ spaceIds: [], targetTemp: '' }, 'temp'],
  [{ enabled: false, targetTemp: '', preMinutes: '' }, undefined],
  [{ scheduleEnabled: true }, 'noBlocks'],
  [{ schedules: [{ ...slot, start: '22:00', end: '02:00' }] }, undefined],
  [{ schedules: [slot, { ...slot, days: [] }] }, 'block'],
  [{ schedules: [{ ...slot, end: '08:00' }] }, 'block'],
  [{ schedules: [{ ...slot, end: '' }] }, 'block'],
  [{ schedules: [{ ...slot, targetTemp: '30,5' }] }, 'block'],
])('a programme with %j', (changes, rule) => {
  expect(brokenRule({ ...valuesOf(config), ...changes })).toBe(rule);
});

test('what is sent: the bookings only with an area, and nothing half typed', () => {
  expect(configOf(valuesOf(config), config)).toEqual(config);
  // The empty texts fall back to the stored 15 and 23.5, while the valid '5' is sent although
  // `enabled` is off.
  const halfTyped = { ...valuesOf(config), enabled: false, preMinutes: '', targetTemp: '', postMinutes: '5' };
  expect(configOf(halfTyped, config)).toEqual({ ...config, enabled: false, postMinutes: 5 });
  expect(configOf({ ...valuesOf(config), spaceIds: [] }, config)).toMatchObject({ enabled: false, targetTemp: 23.5 });
});

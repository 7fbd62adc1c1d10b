/*
 * Tests the area form's conversions and checks without rendering anything: packages to drafts and
 * back, form values to what is sent, the editor's check and its changes, and closing after
 * midnight. The last test is about the summary line of an air conditioner's programme. Messages
 * are compared with the Spanish texts that `textsOf` gives, so rewording those can fail a test
 * here.
 */
import { textsOf } from '../../../../../tests/texts';
import type { Space } from '@/api/spaces';
import { programSummary } from '@/kit/values/programSummary';
import { changesOf, check, editorFormOf } from '../EditSpaceScreen/editorForm';
import { draftsFromOptions, newDraft, optionsFromDrafts, validateDrafts, type RentalDraft } from './rentalOptions';
import { closesNextDay, fieldsOf, formFromSpace } from './values';

const t = textsOf('adminUsers');

/**
 * Has to match the default hours in `values.ts`, as a new area's week is compared with it.
 */
const hours = { isOpen: true, openTime: '08:00', closeTime: '22:00' };
/**
 * A package that passes with slots of 60 minutes, so each row of the table below shows the effect
 * of its own changes.
 */
const draft = (changes: Partial<RentalDraft>) => ({
  ...newDraft(),
  name: 'A',
  maxPeople: 5,
  hours: 2,
  price: 0,
  ...changes,
});

// Without a slot length 60 minutes count, so 1.5 hours leave 30 over and fail. The full-day row
// passes with 99 extra hours because that limit isn't checked for full days.
test.each<[Partial<RentalDraft>, number | null, string | null]>([
  [{}, 60, null],
  [{ hours: 1.5 }, 30, null],
  [{ hours: 1.5 }, null, '(60 min)'],
  [{ hours: null }, 60, 'múltiplo'],
  [{ hours: null, fullDay: true, maxExtraHours: 99 }, 60, null],
  [{ name: ' ' }, 60, 'La opción 1 necesita'],
  [{ maxPeople: 0 }, 60, 'cuántas personas'],
  [{ price: null }, 60, 'revisa la renta'],
  [{ extraHoursPrice: 5, maxExtraHours: 13 }, 60, '(1 a 12)'],
  [{ isActive: false, price: null }, 60, 'revisa la renta'],
])('a package of %j with slots of %s minutes: %s', (changes, slot, expected) => {
  const said = validateDrafts([draft(changes)], slot, t);
  if (expected) expect(said).toContain(expected);
  else expect(said).toBeNull();
});

test('a stored package is sent again as it was; one for a full day has no hours', () => {
  const stored = { _id: 'r1', name: 'B', description: '', maxPeople: 9, price: 40, isActive: false, fullDay: false };
  // The deposit of 0 becomes null in the draft and 0 again when sent; the 90 minutes pass through
  // 1.5 hours.
  const option = { ...stored, durationMinutes: 90, deposit: 0, extraHoursPrice: null, maxExtraHours: null };
  expect(optionsFromDrafts(draftsFromOptions([option]))).toEqual([option]);
  const [short] = draftsFromOptions([{ ...option, durationMinutes: 20 }]);
  expect([short.hours, optionsFromDrafts([short])[0].durationMinutes]).toEqual([0.33, 20]);
  const [whole] = optionsFromDrafts([draft({ fullDay: true, extraHoursPrice: 5, maxExtraHours: 2 })]);
  expect(whole).toMatchObject({ durationMinutes: null, extraHoursPrice: null, maxExtraHours: null });
});

test('what is left empty goes out as what it means', () => {
  expect(fieldsOf({ ...formFromSpace(), name: ' Piscina ', maxSlotsPerReservation: 3, capacity: 0 })).toMatchObject({
    name: 'Piscina',
    icon: null,
    capacity: null,
    cost: 0,
    cancellationCutoffHours: 0,
    maxAdvanceDays: 7,
    securityReminderMinutes: 45,
    maxSlotsPerReservation: null, // not while several slots aren't allowed
    allowPartial: true,
    schedule: { monday: hours, sunday: hours },
  });
});

test('the editor keeps the gaps of a stored week, and stops at a time that can’t be read', () => {
  // Only Monday is stored, with a time that lacks its leading zero.
  const space = { _id: 's', name: 'A', slotDurationMinutes: 60, schedule: { monday: { ...hours, openTime: '8:00' } } };
  const form = editorFormOf(space as Space);
  const { schedule } = check(form, t);
  expect(schedule).toEqual([
    { openTime: 'Indica la hora de apertura y la de cierre' },
    ...Array(6).fill({ openTime: false }),
  ]);
  const tuesdayClosed = form.schedule.map((row) => (row.day === 'tuesday' ? { ...row, isOpen: false } : row));
  const sent = changesOf({ ...form, schedule: tuesdayClosed, description: '' }, space as Space);
  // Monday was stored and Tuesday was changed. The other five days are in the form only as
  // defaults, and sending them would fill gaps nobody touched.
  expect(Object.keys(sent.schedule!)).toEqual(['monday', 'tuesday']);
  expect(sent).toMatchObject({ description: '', suspension: null });
});

// Equal times count as closing a day later. An empty time gives NaN, and no comparison with NaN is
// true.
test.each([
  ['22:00', '02:00', true],
  ['08:00', '08:00', true],
  ['08:00', '22:00', false],
  ['', '22:00', false],
])('from %s to %s closes on the next day: %s', (openTime, closeTime, expected) => {
  expect(closesNextDay({ isOpen: true, openTime, closeTime })).toBe(expected);
});

test('an air conditioner’s programme is told in one line', () => {
  // The base each case changes; `config` is spread last, so its values win.
  const off = { enabled: false, preMinutes: 15, postMinutes: 0, targetTemp: 23.5, schedules: [], hourlyOff: false };
  const summary = (names: string[], config: object) =>
    programSummary(
      { spaces: names.map((name) => ({ id: name, name })), config: { ...off, scheduleEnabled: false, ...config } },
      textsOf('smarthome'),
    );
  expect(summary(['Gimnasio', 'Cine'], { enabled: true, hourlyOff: true })).toBe(
    'Gimnasio, Cine: enciende 15 min antes de cada reserva a 23,5 °C · apaga cada hora',
  );
  // Without any space there is no programme to tell, even when it is enabled.
  expect(summary([], { enabled: true })).toBe('sin programa: se maneja a mano');
  expect(summary(['Cine'], { scheduleEnabled: true, freeRun: true })).toBe(
    'Cine: horario con 0 franjas · los vecinos pueden encenderlo',
  );
});

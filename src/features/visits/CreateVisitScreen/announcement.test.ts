/*
 * Tests the two steps an announcement goes through: check, which answers for each field with a
 * message or false, and fieldsOf, which builds the request. The helper `form` makes a valid
 * announcement, and each case changes just the part it is about.
 */
import type { Translate } from '@/i18n/text';
import { emptyVisitor } from '../visit';
import { check, fieldsOf, type Announcement } from './announcement';

const ana = { ...emptyVisitor, name: 'Ana Ruiz' };
/**
 * Has something filled in, so it isn't a blank row and needs a name.
 */
const plateOnly = { ...emptyVisitor, plate: 'AB1' };
const form = (changes: Partial<Announcement> = {}): Announcement => ({
  visitType: 'VISIT',
  day: '2027-03-10',
  time: '14:30',
  note: '',
  visitors: [ana],
  ...changes,
});
/**
 * Returns the key itself, so the cases compare keys and don't depend on the wording of a language.
 */
const t: Translate<'visits'> = (key) => key;

test.each<[string, Partial<Announcement>, { day?: string; time?: string; names?: (string | false)[] }]>([
  ['complete', {}, {}],
  ['blank rows between others', { visitors: [ana, emptyVisitor, ana] }, { names: [false, false, false] }],
  ['a plate without a name', { visitors: [ana, plateOnly] }, { names: [false, 'create.nameRequired'] }],
  ['nobody', { visitors: [{ ...emptyVisitor, name: ' ', phone: '6' }] }, { names: ['create.minVisitor'] }],
  [
    'no day, an impossible time',
    { day: '', time: '24:00' },
    { day: 'create.dateRequired', time: 'create.invalidTime' },
  ],
])('checks the form: %s', (_, changes, { day = false, time = false, names = [false] }) => {
  expect(check(form(changes), t)).toEqual({ day, time, visitors: names.map((name) => ({ name })) });
});

test('day and time are those of Panama, blank rows and a blank note stay out', () => {
  // Panama is five hours behind UTC, so 23:30 on 10 March is 04:30 on the 11th.
  const body = fieldsOf(form({ time: '23:30', note: '  ', visitors: [emptyVisitor, ana] }));
  expect(body).toEqual({ visitType: 'VISIT', expectedDate: '2027-03-11T04:30:00.000Z', visitors: [ana] });
});

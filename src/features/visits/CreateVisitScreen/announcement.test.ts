import { emptyVisitor } from '../visit';
import { fieldsOf, validate, type Announcement } from './announcement';

const ana = { ...emptyVisitor, name: 'Ana Ruiz' };
const form = (changes: Partial<Announcement> = {}): Announcement => ({
  visitType: 'VISIT',
  day: '2027-03-10',
  time: '14:30',
  note: '',
  visitors: [ana],
  ...changes,
});

test.each<[string, Partial<Announcement>, ReturnType<typeof validate>]>([
  ['complete', {}, {}],
  ['blank rows between others', { visitors: [ana, emptyVisitor, ana] }, {}],
  ['a plate without a name', { visitors: [ana, { ...emptyVisitor, plate: 'AB1' }] }, { name1: 'create.nameRequired' }],
  ['nobody', { visitors: [{ ...emptyVisitor, name: ' ', phone: '6' }] }, { name0: 'create.minVisitor' }],
  [
    'no day, an impossible time',
    { day: '', time: '24:00' },
    { date: 'create.dateRequired', time: 'create.invalidTime' },
  ],
])('checks the form: %s', (_, changes, errors) => {
  expect(validate(form(changes))).toEqual(errors);
});

test('day and time are those of Panama, blank rows and a blank note stay out', () => {
  const body = fieldsOf(form({ time: '23:30', note: '  ', visitors: [emptyVisitor, ana] }));
  expect(body).toEqual({ visitType: 'VISIT', expectedDate: '2027-03-11T04:30:00.000Z', visitors: [ana] });
});

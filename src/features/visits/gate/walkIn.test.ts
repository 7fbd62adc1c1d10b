/*
 * Follows the walk-in form through its three steps: what keeps it from being sent, what is sent,
 * and whether leaving it would lose anything. Each case starts from the empty form and changes a
 * few fields.
 */
import { emptyVisitor } from '../visit';
import { check, emptyWalkIn, isChanged, walkInFields, type WalkInForm } from './walkIn';

const empty = emptyWalkIn(emptyVisitor);
const ana = { ...emptyVisitor, name: ' Ana ' };

test('a further visitor may be left empty, not without a name', () => {
  // Short texts stand in for the messages, so a result shows which message was chosen, and false
  // shows that the field is fine.
  const wrong = (form: Partial<WalkInForm>) => check({ ...empty, ...form }, { unit: 'unit', name: 'name' });
  const names = (...visitors: WalkInForm['visitors']) => wrong({ visitors }).visitors;
  expect(names({ ...emptyVisitor, name: ' ', phone: '6000-0000' })).toEqual([{ name: 'name' }]);
  // The second visitor is wholly empty and passes; the third has a plate, so a name is asked for.
  expect(names(ana, emptyVisitor, { ...emptyVisitor, plate: 'AB1' })).toEqual([
    { name: false },
    { name: false },
    { name: 'name' },
  ]);
  expect([wrong({}).unitId, wrong({ unitId: 'u1' }).unitId, wrong({ forAdministration: true }).unitId]).toEqual([
    'unit',
    false,
    false,
  ]);
});

test('sends what was filled in, trimmed', () => {
  // The second visitor and the blank note have to be missing from what is sent, not arrive as
  // empty texts.
  const form = { ...empty, unitId: 'u1', visitors: [ana, emptyVisitor], plate: ' AB1 ', note: '  ' };
  const visitors = [{ ...emptyVisitor, name: 'Ana' }];
  expect(walkInFields(form)).toEqual({ visitType: 'VISIT', visitors, unitId: 'u1', plate: 'AB1' });
  expect(walkInFields({ ...form, recipients: ['m1'] })).toMatchObject({ recipientIds: ['m1'] });
  // The form still holds unit "u1" and recipient "m1" here; choosing the administration must leave
  // both out.
  expect(walkInFields({ ...form, recipients: ['m1'], forAdministration: true })).toEqual({
    visitType: 'VISIT',
    visitors,
    forAdministration: true,
    plate: 'AB1',
  });
});

test('blanks alone are no change worth a question', () => {
  expect(isChanged({ ...empty, note: ' ' })).toBe(false);
  // The first visitor is blank, so this counts as a change only if the further ones are looked at
  // too.
  const visitors = [emptyVisitor, { ...emptyVisitor, document: '8-1-2' }];
  for (const change of [{ visitors }, { unitId: 'u1' }, { forAdministration: true }, { plate: 'A' }, { note: 'A' }]) {
    expect(isChanged({ ...empty, ...change })).toBe(true);
  }
});

import { emptyVisitor } from '../visit';
import { isChanged, missingIn, walkInFields, type WalkInForm } from './walkIn';

const empty: WalkInForm = {
  visitType: 'VISIT',
  forAdministration: false,
  unitId: null,
  recipients: 'ALL',
  visitors: [emptyVisitor],
  plate: '',
  note: '',
};
const ana = { ...emptyVisitor, name: ' Ana ' };

test('a further visitor may be left empty, not without a name', () => {
  const missing = (...visitors: WalkInForm['visitors']) =>
    Object.keys(missingIn({ ...empty, visitors, forAdministration: true }));
  expect(missing({ ...emptyVisitor, name: ' ', phone: '6000-0000' })).toEqual(['name0']);
  expect(missing(ana, emptyVisitor, { ...emptyVisitor, plate: 'AB1' })).toEqual(['name2']);
  expect(missing(ana)).toEqual([]);
  expect(missingIn({ ...empty, visitors: [ana] })).toEqual({ unit: true });
});

test('sends what was filled in, trimmed', () => {
  const form = { ...empty, unitId: 'u1', visitors: [ana, emptyVisitor], plate: ' AB1 ', note: '  ' };
  const visitors = [{ ...emptyVisitor, name: 'Ana' }];
  expect(walkInFields(form)).toEqual({ visitType: 'VISIT', visitors, unitId: 'u1', plate: 'AB1' });
  expect(walkInFields({ ...form, recipients: ['m1'] })).toMatchObject({ recipientIds: ['m1'] });
  expect(walkInFields({ ...form, recipients: ['m1'], forAdministration: true })).toEqual({
    visitType: 'VISIT',
    visitors,
    forAdministration: true,
    plate: 'AB1',
  });
});

test('blanks alone are no change worth a question', () => {
  expect(isChanged({ ...empty, note: ' ' })).toBe(false);
  const visitors = [emptyVisitor, { ...emptyVisitor, document: '8-1-2' }];
  for (const change of [{ visitors }, { unitId: 'u1' }, { forAdministration: true }, { plate: 'A' }, { note: 'A' }]) {
    expect(isChanged({ ...empty, ...change })).toBe(true);
  }
});

import { isChanged, missingIn, walkInFields, type WalkInForm } from './walkIn';

const nobody = { name: '', document: '', phone: '', plate: '' };
const empty: WalkInForm = {
  visitType: 'VISIT',
  forAdministration: false,
  unitId: null,
  recipients: 'ALL',
  visitors: [nobody],
  plate: '',
  note: '',
};
const ana = { ...nobody, name: ' Ana ' };

test('a further visitor may be left empty, not without a name', () => {
  const unnamed = (...visitors: WalkInForm['visitors']) => missingIn({ ...empty, visitors }).unnamed;
  expect(unnamed({ ...nobody, phone: '6000-0000' })).toEqual([0]);
  expect(unnamed(ana, nobody, { ...nobody, plate: 'AB1' })).toEqual([2]);
  expect(missingIn({ ...empty, visitors: [ana] })).toMatchObject({ unit: true, any: true });
  expect(missingIn({ ...empty, visitors: [ana], forAdministration: true }).any).toBe(false);
});

test('sends what was filled in, trimmed', () => {
  const form = { ...empty, unitId: 'u1', visitors: [ana, nobody], plate: ' AB1 ', note: '  ' };
  const visitors = [{ ...nobody, name: 'Ana' }];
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
  expect(isChanged({ ...empty, visitors: [nobody, { ...nobody, document: '8-1-2' }] })).toBe(true);
});

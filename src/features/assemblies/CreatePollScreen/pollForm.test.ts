/*
 * Checks what a poll form sends and what counts as wrong in it, mostly by changing a few values of
 * one valid form. The expected messages and descriptions are in Spanish, so the tests use the
 * texts of the app and not bare keys.
 */
import { textsOf } from '../../../../tests/texts';
import type { MajorityPreset } from '@/api/assembly';
import { wrongIn } from '@/kit/forms/useForm';
import { checkPoll, CUSTOM, emptyPoll, fieldsOf, type PollForm } from './pollForm';

const t = textsOf('assemblies');
const SIMPLE: MajorityPreset = {
  label: 'Mayoría simple',
  legalReference: 'Ley',
  percentage: 50,
  basis: 'TOTAL_ALL',
  description: 'Más de la mitad',
};
/**
 * The only difference from `SIMPLE` is the second condition, so the two presets cover a rule with
 * one and a rule without, which is sent as null.
 */
const TWICE: MajorityPreset = { ...SIMPLE, secondCondition: { of: 'units' } };
/**
 * The blanks around the title are there on purpose, to show that they are trimmed.
 */
const form = (changed: Partial<PollForm>): PollForm => ({
  ...emptyPoll(t),
  title: ' Techo ',
  majority: 'SIMPLE',
  ...changed,
});
const sent = (changed: Partial<PollForm>) => fieldsOf(form(changed), { SIMPLE, TWICE }, t);

test('a poll is sent without blanks, with the options that have a text and its place in the agenda', () => {
  const options = [{ label: ' Sí ' }, { label: '  ' }, { label: 'No' }];
  expect(sent({ options, point: '1', description: ' ' })).toEqual({
    title: 'Techo',
    description: undefined,
    agendaItemIndex: 1,
    options: [{ label: 'Sí' }, { label: 'No' }],
    majorityRule: expect.objectContaining({ preset: 'SIMPLE', secondCondition: null }),
  });
  // An untouched form has `UNLINKED` as its point, which must not turn into index 0.
  expect(sent({}).agendaItemIndex).toBeUndefined();
});

test('a preset goes with all it holds but its name, a rule of one’s own in words', () => {
  const { label, ...rule } = TWICE;
  expect(sent({ majority: 'TWICE' }).majorityRule).toEqual({ preset: 'TWICE', ...rule });
  expect(sent({ majority: CUSTOM, percentage: 66.5 }).majorityRule).toEqual({
    preset: 'CUSTOM',
    legalReference: 'Personalizado',
    percentage: 66.5,
    basis: 'PRESENT_UP_TO_DATE',
    description: '66.5% de presentes al día',
  });
});

// The limits are 1 and 100, both included: 0.5 and 100.5 fall just outside, and 100 passes.
test.each<[string, Partial<PollForm>, string[]]>([
  ['a fresh one', { title: '', majority: null }, ['title', 'majority']],
  ['one with a single answer', { options: [{ label: 'Sí' }, { label: ' ' }] }, ['options']],
  ['no percentage', { majority: CUSTOM }, ['percentage']],
  ['too little', { majority: CUSTOM, percentage: 0.5 }, ['percentage']],
  ['too much', { majority: CUSTOM, percentage: 100.5 }, ['percentage']],
  ['all of them', { majority: CUSTOM, percentage: 100 }, []],
])('what is wrong with %s', (_, changed, wrong) => {
  const typed = form(changed);
  expect(wrongIn(checkPoll(typed, t), typed).map(([field]) => field)).toEqual(wrong);
});

test('of two options that look the same, the later one is wrong', () => {
  // Capitals, outer blanks and double blanks make no difference, so the last entry repeats the
  // first. The two empty ones are not taken for a repetition.
  const options = ['A  favor', '', 'En contra', '', ' a Favor '].map((label) => ({ label }));
  const wrong = { label: 'Esta opción ya está: escribe otra' };
  const right = { label: false };
  // The result has one entry for each option in the same order, so a message lands on its own row.
  expect(checkPoll(form({ options }), t).options).toEqual([right, right, right, right, wrong]);
});

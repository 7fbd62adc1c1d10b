/*
 * Pins down what `withoutNulls` drops and what it keeps: null members go, while nulls in lists,
 * the `nextStepId` member and bare values come through.
 */
import { withoutNulls } from './withoutNulls';

test('null members are absent, however deep they lie', () => {
  // The empty string and the 0 show that null alone is dropped, not whatever is falsy.
  const sent = { title: 'Agua', areas: null, unit: { owners: null, tower: '' }, rows: [{ note: null, amount: 0 }] };
  const received = withoutNulls(sent);
  expect(received).toStrictEqual({ title: 'Agua', unit: { tower: '' }, rows: [{ amount: 0 }] });
  expect('areas' in received).toBe(false);
});

test('a null in a list keeps its place', () => {
  expect(withoutNulls({ days: [1, null, [null, { at: null }]] })).toStrictEqual({ days: [1, null, [null, {}]] });
});

test("a protocol's last step still says that nothing follows", () => {
  // Both members are null, yet `style` goes: the exception hangs on the name.
  const steps = [{ instructions: null, transitions: [{ label: 'Listo', style: null, nextStepId: null }] }];
  expect(withoutNulls({ steps })).toStrictEqual({ steps: [{ transitions: [{ label: 'Listo', nextStepId: null }] }] });
});

test.each([null, undefined, 'OK', 0, false])('%p is an answer of its own', (answer) => {
  expect(withoutNulls(answer)).toBe(answer);
});

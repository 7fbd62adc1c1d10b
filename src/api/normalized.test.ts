/*
 * Pins down how `normalized` rewrites a response: which nulls vanish, which stay, and what happens
 * to line breaks and bare values.
 */
import { normalized } from './normalized';

test('null members are absent, however deep they lie', () => {
  const sent = { title: 'Agua', areas: null, unit: { owners: null, tower: '' }, rows: [{ note: null, amount: 0 }] };
  const received = normalized(sent);
  // toStrictEqual tells an absent member from one that is undefined, which toEqual would let pass.
  // The empty text and the 0 must survive: only null counts as nothing.
  expect(received).toStrictEqual({ title: 'Agua', unit: { tower: '' }, rows: [{ amount: 0 }] });
  expect('areas' in received).toBe(false);
});

test('a null in a list keeps its place', () => {
  expect(normalized({ days: [1, null, [null, { at: null }]] })).toStrictEqual({ days: [1, null, [null, {}]] });
});

test("a protocol's last step still says that nothing follows", () => {
  const steps = [{ instructions: null, transitions: [{ label: 'Listo', style: null, nextStepId: null }] }];
  expect(normalized({ steps })).toStrictEqual({ steps: [{ transitions: [{ label: 'Listo', nextStepId: null }] }] });
});

test('a text of several lines is the one that was typed, though a browser has sent it', () => {
  expect(normalized({ reports: [{ description: 'Gotea\r\nel techo' }] })).toEqual({
    reports: [{ description: 'Gotea\nel techo' }],
  });
});

// toBe asks for the very same value, without a wrapper or conversion.
test.each([null, undefined, 'OK', 0, false])('%p is an answer of its own', (answer) => {
  expect(normalized(answer)).toBe(answer);
});

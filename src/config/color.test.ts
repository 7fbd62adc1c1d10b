/*
 * Tables of input and expected result for reading hex colours, adding opacity and mixing; named or
 * otherwise written colours are refused, returned unchanged or answered with an error, depending
 * on the function.
 */
import { blend, normalizeHex, withAlpha } from './color';
import { COLORS } from './theme';

test.each([
  ['#ABC', '#aabbcc'],
  ['#C9A96E', '#c9a96e'],
  ['C9A96E', null],
  ['#C9A96E24', null],
  [COLORS.overlay, null],
])('%s is read as %s', (color, hex) => expect(normalizeHex(color)).toBe(hex));

// 0.14 * 255 = 35.7, rounded to 36, is "24"; opacities outside 0 to 1 are clamped.
test.each([
  ['#C9A96E', 0.14, '#c9a96e24'],
  ['#ABC', 0.5, '#aabbcc80'],
  ['#ABC', 0.01, '#aabbcc03'],
  ['#ABC', -1, '#aabbcc00'],
  ['#ABC', 1.7, '#aabbccff'],
  [COLORS.border, 0.5, COLORS.border],
])('%s at %d gives %s', (color, alpha, result) => expect(withAlpha(color, alpha)).toBe(result));

test('colours mix by weight, and only hex colours do', () => {
  expect(blend(COLORS.danger, COLORS.warning, 0.5)).toBe('#fa984a');
  expect(blend('#fff', '#000', 1)).toBe('#ffffff');
  expect(() => blend(COLORS.border, '#000', 0.5)).toThrow(`Color no soportado: ${COLORS.border}`);
});

/*
 * Checks the pure helpers for key facts, file names, reading figures and styles with fixed
 * examples, many of them at a limit. No screen or server is needed.
 */
import { broadcastImageFileName, readPercentage, readRateColor } from './rules';
import { keyFactsFromCards, normalizeBroadcastStyle } from './styles';

test('the highlights of a printed notice tell its key facts', () => {
  // Two labels lead to `when`, so their texts must be joined in order. The blank note must vanish,
  // and the text without a label must still be kept as an action.
  const cards = [
    ['FECHA', 'Jueves 30 de octubre'],
    ['HORARIO', '9:00 a. m.\n a 1:00 p. m.'],
    ['ÁREAS', 'Torre A'],
    ['RECOMENDACIÓN', 'Guarde agua'],
    ['Teléfono de garita', '6000-0000'],
    ['NOTA', '  '],
    [undefined, 'Sin etiqueta'],
  ].map(([label, value]) => ({ label, value }));
  expect(keyFactsFromCards(cards)).toEqual({
    when: 'Jueves 30 de octubre · 9:00 a. m. a 1:00 p. m.',
    where: 'Torre A',
    action: 'Recomendación: Guarde agua · Sin etiqueta',
    contact: '6000-0000',
  });
  // The label matches both the contact and the time words; contact is tried first and wins.
  expect(keyFactsFromCards([{ label: 'HORARIO DE CONTACTO', value: 'x' }])).toEqual({ contact: 'x' });
  // The drop is two code units long, so the text has 141 and a plain cut at 140 would split it.
  // The whole drop goes instead.
  expect(keyFactsFromCards([{ value: `${'a'.repeat(139)}💧` }]).action).toBe('a'.repeat(139));
});

test.each([
  ['', 'comunicado.png'],
  ['Aviso: agua/luz', 'Aviso  agua luz.png'],
  ['a'.repeat(100), `${'a'.repeat(80)}.png`],
  [`${'a'.repeat(79)}💧`, `${'a'.repeat(79)}.png`], // half an emoji can't be saved
])('the picture of "%s" is kept as %s', (title, name) => {
  expect(broadcastImageFileName(title)).toBe(name);
  expect(() => encodeURIComponent(name)).not.toThrow();
});

test('reading is told in whole percent, coloured from 30 and 70 on', () => {
  // 1 of 8 is 12.5 and rounds up to 13; no recipients give 0 instead of a division by zero; more
  // readers than recipients aren't capped.
  expect([readPercentage(1, 8), readPercentage(0, 0), readPercentage(3, 2)]).toEqual([13, 0, 150]);
  expect(new Set([29, 30, 69, 70].map(readRateColor)).size).toBe(3);
  // Styles are compared by exact case, so "Alert" is unknown and falls back to "classic".
  expect([normalizeBroadcastStyle('Alert'), normalizeBroadcastStyle('alert')]).toEqual(['classic', 'alert']);
});

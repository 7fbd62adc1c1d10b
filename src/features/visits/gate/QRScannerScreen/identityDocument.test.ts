/*
 * Checks what `parseLicenseData` makes of card fields, licence lines and text that is neither,
 * then strict reading and names whose letters were decoded wrongly. Where no default name is
 * passed, "Visitante" comes from the function's own default.
 */
import { parseLicenseData } from './identityDocument';

const raw = (document: string) => ({ name: 'Visitante', document, nameIsDefault: true, documentIsRaw: true });
/**
 * Has no `documentIsRaw`, as a card's number is a field of its own; `toEqual` would also accept
 * the key with an undefined value.
 */
const card = (name: string, document: string) => ({ name, document, nameIsDefault: false });

// In the row without a number, "ABCDE" has five characters where four are allowed, "1234" four
// digits where three are, and "1234567" seven where six are, so the text is cut at 30 characters.
// The licence without its number keeps the first 20 characters, line break included.
test.each([
  ['an identity card', '00|4-100-200|X|NORTE|ALTO_BAJO', card('Norte Alto Bajo', '4-100-200')],
  ['the number first', 'PE-12-345|ALFA|BETA|GAMA', card('Alfa Beta', 'PE-12-345')],
  ['small letters and no prefix', 'pe-12-345|alto_bajo|', card('Alto Bajo', 'pe-12-345')],
  ['cut short after the number', '00|4-100-200', { name: 'Visitante', document: '4-100-200', nameIsDefault: true }],
  ['cut short in the names', '00|4-100-200|X|NOR', card('Nor', '4-100-200')],
  ['no field like a number', 'ABCDE-12-345|1-1234-5|1-2-1234567', raw('ABCDE-12-345|1-1234-5|1-2-1234')],
  [
    'a driving licence',
    'DAQX1234567\r\nDCSNORTE\nDCTOTRO\nDACESTE',
    { name: 'ESTE NORTE', document: 'X1234567', nameIsDefault: false, documentIsRaw: false },
  ],
  [
    'a licence without its number',
    'ANSI 636000090002DL\nDCSNORTE',
    { name: 'NORTE', document: 'ANSI 636000090002DL\n', nameIsDefault: false, documentIsRaw: true },
  ],
  ['neither', '123456', raw('123456')],
  ['too short for anything', '12345', null],
])('%s', (_, text, expected) => expect(parseLicenseData(text)).toEqual(expected));

test('a strict reading takes nothing that only might be a document', () => {
  expect(parseLicenseData('https://example.com/menu', true)).toBeNull();
  // One known element is enough even when strict, and though the text has just four characters.
  expect(parseLicenseData('DCSX', true, 'Visitor')).toMatchObject({ name: 'X' });
});

test.each([
  ['read rightly', 'NÚÑEZ'],
  ['UTF-8 taken for Latin-1', 'N\u00c3\u009a\u00c3\u0091EZ'],
  ['UTF-8 taken for Windows letters', 'NÃšÃ‘EZ'],
  ['Latin-1 taken for the old PC letters', 'N┌╤EZ'],
])('accents in the encoding of the card: %s', (_, name) =>
  expect(parseLicenseData(`8-1-2|JOSÉ|${name}`)).toEqual(card('José Núñez', '8-1-2')),
);

// U+FFFD marks a letter that can't be restored, so `nameIsDefault` is true although a name was
// read.
test('a name with lost letters asks for a look', () => {
  expect(parseLicenseData('8-1-2|ANA|PE\ufffdA')).toEqual({
    name: 'Ana Pe\ufffda',
    document: '8-1-2',
    nameIsDefault: true,
  });
});

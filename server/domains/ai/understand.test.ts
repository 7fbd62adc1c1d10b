/** @jest-environment node */
import { dayIn, namedIn, namesIn, timesIn } from './understand';

// Today is Monday 1 March 2027 in these cases, so "el lunes" is a week later and 28 February falls
// in 2028. "De 11 a 1 de la tarde" first gives 23:00 to 13:00, which runs backwards, so the start
// is read again as 11:00.
test.each([
  ['mañana a las 6 de la tarde', '2027-03-02', '18:00', undefined],
  ['pasado mañana a las 9 de la mañana', '2027-03-03', '09:00', undefined],
  ['mañana por la mañana a las 7', '2027-03-02', '07:00', undefined],
  ['a las 6 de la mañana', undefined, '06:00', undefined],
  ['a las seis y media', undefined, '18:30', undefined],
  ['mañana en la noche a las ocho', '2027-03-02', '20:00', undefined],
  ['mañana 18h', '2027-03-02', '18:00', undefined],
  ['el lunes, de 11 a 1 de la tarde', '2027-03-08', '11:00', '13:00'],
  ['de seis a siete de la noche', undefined, '18:00', '19:00'],
  ['tomorrow from 6 to 7:30 pm', '2027-03-02', '18:00', '19:30'],
  ['on March 5th at half past four', '2027-03-05', '16:30', undefined],
  ['el 28 de febrero al mediodía', '2028-02-28', '12:00', undefined],
  ['el 5/3 a las 12 de la noche', '2027-03-05', '24:00', undefined],
  ['el 31 a las 45', '2027-03-31', undefined, undefined],
  ['el 31 de junio', null, undefined, undefined],
  ['el 29/2/2027 a las 1830', null, '18:30', undefined],
  ['a las 6, somos de 20 a 30 personas', undefined, '18:00', undefined],
  ['mañana de 22 a 24', '2027-03-02', '22:00', '24:00'],
  ['la 5B', undefined, undefined, undefined],
])('"%s" names a day and a time', (sentence, day, from, to) => {
  const times = timesIn(sentence);
  // Null and undefined differ here: a day that doesn't exist against none named.
  expect([dayIn(sentence, '2027-03-01'), times.from, times.to]).toEqual([day, from, to]);
});

test('a day that a month doesn’t have is the next one’s', () => {
  // Today itself counts, and months too short for the date are skipped.
  expect(['2027-01-31', '2027-02-01', '2027-04-30'].map((today) => dayIn('el 31', today))).toEqual([
    '2027-01-31',
    '2027-03-31',
    '2027-05-31',
  ]);
});

// Surrounding words are trimmed only from the ends, which keeps the "de" in "María de León".
// Matches are found in the plain text but cut from the original, so accented names also check that
// positions agree.
test.each([
  ['Quiero registrar una visita', []],
  ['viene Ana Pérez mañana a las 4', ['Ana Pérez']],
  ['Hola, soy Camila. Mañana viene Luis a las 10', ['Luis']],
  ['Espero a Carlos hoy a las cinco y media', ['Carlos']],
  ['anuncia a María de León y José Ñúñez el sábado de 3 a 5 de la tarde', ['María de León', 'José Ñúñez']],
  ['anuncia a Ana Ruiz para la 5B, por favor', ['Ana Ruiz']],
  ['registra a Luis Pérez, cédula 8-123-456, mañana a las 4', ['Luis Pérez']],
  ['John Smith is coming tomorrow at 4pm', ['John Smith']],
  ['mi hermana elena, hoy a las 7 p. m.', ['hermana elena']],
])('"%s" names visitors', (sentence, names) => expect(namesIn(sentence)).toEqual(names));

// "Party room" fits "Salón de fiestas" with two words and "Sala de yoga" with one, so the first
// wins. "Sala" is too short for a near match with "salón", and its two equal fits are both
// returned.
test.each([
  ['la cansha', ['Cancha de tenis']],
  ['the party room', ['Salón de fiestas']],
  ['una sala', ['Sala de yoga', 'Sala de reuniones']],
  ['la piscina', []],
])('"%s" is one of the building’s', (sentence, names) => {
  const all = ['Salón de fiestas', 'Cancha de tenis', 'Sala de yoga', 'Sala de reuniones'].map((name) => ({ name }));
  expect(namedIn(sentence, all).map(({ name }) => name)).toEqual(names);
});

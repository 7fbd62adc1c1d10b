/** @jest-environment node */
import { dayIn, namesIn, timesIn } from './understand';

test.each([
  ['mañana a las 6 de la tarde', '2027-03-02', '18:00', undefined],
  ['pasado mañana a las 9 de la mañana', '2027-03-03', '09:00', undefined],
  ['a las 6 de la mañana', undefined, '06:00', undefined],
  ['el lunes, de 11 a 1 de la tarde', '2027-03-08', '11:00', '13:00'],
  ['tomorrow from 6 to 7:30 pm', '2027-03-02', '18:00', '19:30'],
  ['el 28 de febrero al mediodía', '2028-02-28', '12:00', undefined],
  ['el 5/3 a las 12 de la noche', '2027-03-05', '00:00', undefined],
  ['el 31 de junio a las 45', undefined, undefined, undefined],
  ['la 5B', undefined, undefined, undefined],
])('"%s" names a day and a time', (sentence, day, from, to) => {
  expect([dayIn(sentence, '2027-03-01'), timesIn(sentence)]).toEqual([day, { from, to }]);
});

test.each([
  ['Quiero registrar una visita', []],
  ['viene Ana Pérez mañana a las 4', ['Ana Pérez']],
  ['anuncia a María de León y José Ñúñez el sábado de 3 a 5 de la tarde', ['María de León', 'José Ñúñez']],
  ['mi hermana elena, hoy a las 7 p. m.', ['hermana elena']],
])('"%s" names visitors', (sentence, names) => expect(namesIn(sentence)).toEqual(names));

/*
 * Checks plain helper functions with fixed inputs: media addresses, month labels, calendar marks,
 * and telling e-mail addresses and refusals about them from the rest. Nothing is rendered.
 */
import { buildMarkedDates } from './calendarMarks';
import { isEmailServerError, looksLikeEmail } from './email';
import { MEDIA_BASE, mediaUrl } from './media';
import { periodLabel, periodLabelShort } from './periods';

// Paths go under `MEDIA_BASE` with exactly one slash between, and `//` gains `https:`. Schemes
// count in any case, so the padded `JavaScript:` is still turned down.
test.each([
  [' /uploads/a.jpg ', `${MEDIA_BASE}/uploads/a.jpg`],
  ['uploads/a.jpg', `${MEDIA_BASE}/uploads/a.jpg`],
  ['//cdn.example/a.jpg', 'https://cdn.example/a.jpg'],
  ['HTTPS://cdn.example/a.jpg', 'HTTPS://cdn.example/a.jpg'],
  ['file:///a.jpg', 'file:///a.jpg'],
  [' JavaScript:alert(1)', null],
  ['  ', null],
  [7, null],
  [undefined, null],
])('the address of %p', (stored, address) => expect(mediaUrl(stored)).toBe(address));

test('the media lie beside the API, not in it', () => expect(MEDIA_BASE).toMatch(/^https?:\/\/[^/]+$/));

test('a month is called by its name, also one counted past the end of the year', () => {
  // Only the month wraps, the year stays as given: 13 is January of 2026, not of 2027. No month
  // matches 1.5, which leaves its name empty.
  expect([3, 0, 13, 1.5].map((month) => periodLabel(month, 2026))).toEqual([
    'Marzo 2026',
    'Diciembre 2026',
    'Enero 2026',
    ' 2026',
  ]);
  expect(periodLabelShort(9, 2026)).toBe('Sep 2026');
});

test('a day with a cancelled item among others keeps the ordinary dot', () => {
  // The empty date gets no mark. 1 May is in both lists and keeps the ordinary dot; 3 May is only
  // in the second.
  const marks = buildMarkedDates(['2026-05-01', '', '2026-05-02'], '2026-05-04', ['2026-05-01', '2026-05-03']);
  expect(Object.keys(marks)).toEqual(['2026-05-01', '2026-05-02', '2026-05-03', '2026-05-04']);
  expect(marks['2026-05-01'].dotColor).toBe(marks['2026-05-02'].dotColor);
  expect(marks['2026-05-03'].dotColor).not.toBe(marks['2026-05-01'].dotColor);
  expect(marks['2026-05-04']).toMatchObject({ selected: true });
  expect(marks['2026-05-04'].marked).toBeUndefined();
});

test('an e-mail is told from a slip, and so is a refusal that is about one', () => {
  const typed = [' ana@correo.pa ', 'ana@correo.p', 'an a@correo.pa', 'ana@@correo.pa', 'ana'];
  expect(typed.map(looksLikeEmail)).toEqual([true, false, false, false, false]);
  // The second body counts through its message, in capitals too, the third merely by having a
  // `suggestion`.
  const bodies = [
    undefined,
    { message: 'Ese CORREO ya existe' },
    { message: 'no', suggestion: 'x' },
    { message: 'no' },
  ];
  expect(bodies.map(isEmailServerError)).toEqual([false, true, true, false]);
});

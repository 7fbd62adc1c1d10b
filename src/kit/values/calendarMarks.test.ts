/*
 * Checks how days with items, days with cancelled items and the chosen day share one map of marks.
 */
import { buildMarkedDates } from './calendarMarks';

test('a day with a cancelled item among others keeps the ordinary dot', () => {
  const marks = buildMarkedDates(['2026-05-01', '', '2026-05-02'], '2026-05-04', ['2026-05-01', '2026-05-03']);
  // The empty day gets no key, and 2026-05-01 keeps its first mark because a cancelled day only
  // fills a gap.
  expect(Object.keys(marks)).toEqual(['2026-05-01', '2026-05-02', '2026-05-03', '2026-05-04']);
  expect(marks['2026-05-01'].dotColor).toBe(marks['2026-05-02'].dotColor);
  expect(marks['2026-05-03'].dotColor).not.toBe(marks['2026-05-01'].dotColor);
  expect(marks['2026-05-04']).toMatchObject({ selected: true });
  expect(marks['2026-05-04'].marked).toBeUndefined();
});

/*
 * Pins down how the assembly form is checked, when its date counts as short notice, what is sent
 * of it and when it counts as begun. The cases change a few values of one fresh form, and the rest
 * keeps its defaults. The clock stands still at noon in Panama on 13 December 2026, because the
 * checks read the current time themselves.
 */
import type { FilePart } from '@/api/multipart';
import type { Translate } from '@/i18n/text';
import { checkAssembly, emptyAssembly, emptyPoint, fieldsOf, isBegun, isShortNotice, pointsOf } from './assemblyForm';

/**
 * Texts come back as their keys, so each message is a non-empty string that `wrongIn` can tell
 * from `false`.
 */
const t = ((key: string) => key) as Translate<'assemblies'>;
const now = new Date('2026-12-13T12:00:00-05:00');
/**
 * Built while the module loads, before `beforeAll` sets the clock, so the date has to be passed
 * in.
 */
const fresh = emptyAssembly(now);
const point = (title: string) => ({ ...emptyPoint, title });
const wrongIn = (changed: object) =>
  Object.entries(checkAssembly({ ...fresh, title: 'Techo', agenda: [point('Oferta')], ...changed }, t)).flatMap(
    ([name, wrong]) => (wrong ? name : []),
  );

beforeAll(() => void jest.useFakeTimers({ now }));
afterAll(() => void jest.useRealTimers());

// 13 December at 12:00 equals the clock and is refused: the moment must lie strictly ahead. '007'
// passes as 7.
test.each([
  [{}, []],
  [
    { quorumFirst: '0', quorumSecond: '101', wait: '0', maxProxies: '0' },
    ['quorumFirst', 'quorumSecond', 'wait', 'maxProxies'],
  ],
  [{ quorumFirst: '5.5', quorumSecond: ' ', wait: '-5' }, ['quorumFirst', 'quorumSecond', 'wait']],
  [{ quorumFirst: '007', quorumSecond: '100', wait: '9999' }, []],
  [{ allowProxies: false, maxProxies: 'x' }, []],
  [{ title: ' ', agenda: [{ ...point(' '), description: 'Solo un texto' }] }, ['title', 'agenda']],
  [{ day: '2026-12-13', time: '12:00' }, ['day']],
  [{ time: '' }, ['day']],
])('with %j, what is wrong is %j', (changed, wrong) => {
  expect(wrongIn(changed)).toEqual(wrong);
});

test('points without a title stay out, and the others are numbered anew', () => {
  const doc = [{ uri: 'file:///a', name: 'a.pdf', type: 'application/pdf' }] as FilePart[];
  const form = { ...fresh, agenda: [point(' Uno '), { ...emptyPoint, doc }, point('Tres')] };
  expect(fieldsOf(form).agenda.map(({ order, title }) => [order, title])).toEqual([
    [1, 'Uno'],
    [2, 'Tres'],
  ]);
  expect(pointsOf(form).flatMap((each) => each.doc)).toEqual([]);
});

test('what is sent holds the moment in Panama, and no rules of proxies that are switched off', () => {
  expect(fieldsOf(fresh)).toMatchObject({ scheduledDate: '2026-12-21T00:00:00.000Z', description: undefined });
  const { rules } = fieldsOf({ ...fresh, onlyUpToDate: false, allowProxies: false, maxProxies: '3' });
  expect(rules).toMatchObject({
    onlyUpToDateCanVote: false,
    onlyUpToDateCountForQuorum: false,
    allowExternalProxies: false,
    maxProxiesPerPerson: null,
  });
});

// Noon on the 16th is 3 days ahead, under the 5 that are wanted. The 18th is exactly 5 days ahead
// and no longer short, and the 12th has passed.
test.each([
  ['2026-12-16', true],
  ['2026-12-18', false],
  ['2026-12-12', false],
])('an assembly on %s at noon is called on short notice: %s', (day, isShort) => {
  expect(isShortNotice({ ...fresh, day, time: '12:00' })).toBe(isShort);
});

test('choices alone are nothing to lose', () => {
  expect(isBegun({ ...fresh, type: 'EXTRAORDINARY', quorumFirst: '70', day: '2027-01-01' })).toBe(false);
  expect(isBegun({ ...fresh, agenda: [{ ...emptyPoint, description: 'Texto' }] })).toBe(true);
});

/*
 * Checks the alert table's navigation and filtering, and which calendar items belong to a day, by
 * calling the functions directly with plain objects. No screen is rendered: a bare `navigate` mock
 * stands in for the navigation, and its recorded arguments are the result.
 */
import { itemsOfDay } from './AttentionScreen/loadAttention';
import { navigateFromAlert, visibleAlerts } from './alerts';

// Jest's Babel transform hoists this above the imports, so modules that load the client get the
// mock.
jest.mock('@/api/client');

// `constructor` is a name that every plain object inherits, so that row fails if the table is read
// without an own-property check.
test.each([
  [{ type: 'openReports', count: 5, latestId: 'r1' }, true, 'ADMIN', ['ReportDetail', { reportId: 'r1' }]],
  [{ type: 'openReports', count: 5 }, true, 'ADMIN', ['Reports', { statusFilter: 'ACTIVE' }]],
  [{ type: 'openReports', count: 5, latestId: 'r1' }, true, 'BOARD', undefined],
  [{ type: 'topicMessages', count: 1, latestId: 't1' }, true, 'ADMIN', ['TopicDetail', { topicId: 't1' }]],
  [{ type: 'topicMessages', count: 2, latestId: 't1' }, true, 'ADMIN', ['TemasAbiertos', undefined]],
  [{ type: 'pendingVisits', count: 1 }, true, undefined, ['AdminVisitsLog', undefined]],
  [{ type: 'pendingVisits', count: 1 }, false, 'OWNER', ['Visits']],
  [{ type: 'bouncedEmails', count: 1 }, true, 'ADMIN', ['Users', { emailFilter: 'BOUNCED' }]],
  [{ type: 'constructor', count: 1 }, true, 'ADMIN', undefined],
])('%j opens its screen (staff: %s, role: %s)', (alert, asStaff, role, opened) => {
  const navigate = jest.fn();
  navigateFromAlert({ navigate }, alert, asStaff, role);
  // `mock.calls[0]` is undefined when nothing was called, which is how a row expects no
  // navigation. `toEqual` compares array lengths, so `['Visits']` and `['AdminVisitsLog',
  // undefined]` also tell one argument from two.
  expect(navigate.mock.calls[0]).toEqual(opened);
});

test('unknown matters are left out, and the board is spared what it does not do', () => {
  const alerts = ['uploadStatement', 'toString', 'unreadMessages', 'openReports'].map((type) => ({ type, count: 1 }));
  const types = (role: string) => visibleAlerts(alerts, role).map(({ type }) => type);
  expect(types('ADMIN')).toEqual(['uploadStatement', 'unreadMessages', 'openReports']);
  expect(types('BOARD')).toEqual(['unreadMessages']);
});

test('a day has what begins, goes on or ends on it, by time', () => {
  const item = (title: string, date: string, time?: string, endDate?: string) =>
    ({ id: title, kind: 'EVENTO', title, date, time, endDate }) as const;
  const items = [
    item('ten', '2026-03-09', '10:00'),
    item('nine', '2026-03-09', '9:00'),
    item('goes on', '2026-03-08', undefined, '2026-03-10'),
    item('ended', '2026-03-07', undefined, '2026-03-08'),
    item('over', '2026-03-08', '8:00'),
    item('evening', '2026-03-10T01:30:00Z', '20:30'), // the next day already in Europe
  ];
  // Entries without a time lead, 9:00 precedes 10:00 although it sorts after it as text, and 01:30
  // UTC on the 10th is still 20:30 on the 9th in Panama.
  expect(itemsOfDay(items, '2026-03-09').map(({ title }) => title)).toEqual(['goes on', 'nine', 'ten', 'evening']);
});

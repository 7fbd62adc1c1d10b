/*
 * Checks the table of event handlers without a screen or a server: a payload goes into CHANGES,
 * the resulting change is applied to one small assembly, and the outcome is compared with the
 * expected state.
 */
import type { Assembly, Poll, Quorum } from '@/api/assembly';
import { CHANGES, type Live } from './live';

const measure = { present: 1, total: 4, percentage: 25 };
const quorum: Quorum = {
  quorumType: 'UNITS',
  required: 50,
  hasQuorum: false,
  byOwners: measure,
  byUnits: measure,
  byAliquot: measure,
};
const poll: Poll = { _id: 'p', title: 'Techo', status: 'PENDING', options: [] };
const live: Live = {
  assembly: { _id: 'a', title: 'Hoy', status: 'CONVENED' } as Assembly,
  attendance: [],
  quorum,
  polls: [poll],
  proxies: [],
};
/**
 * Differs from quorum in a single field, so a handler that kept the former one would be noticed.
 */
const newer = { ...quorum, hasQuorum: true };

// The last column names just the fields that change, so {} means that the event alters nothing, as
// with a poll known already, an unknown id or a missing status. Payloads are typed any because
// some are incomplete on purpose.
test.each<[keyof typeof CHANGES, any, Partial<Live>]>([
  ['assembly:quorumUpdate', { quorum: newer }, { quorum: newer }],
  ['assembly:quorumUpdate', newer, { quorum: newer }],
  ['assembly:quorumUpdate', {}, { quorum: undefined }],
  ['assembly:pollCreated', { poll: { ...poll, _id: 'q' } }, { polls: [poll, { ...poll, _id: 'q' }] }],
  ['assembly:pollCreated', { poll: { ...poll, title: 'Otra vez' } }, {}],
  [
    'assembly:pollOpened',
    { poll: { _id: 'p', openedAt: 'now' } },
    { polls: [{ ...poll, status: 'OPEN', openedAt: 'now' }] },
  ],
  ['assembly:pollOpened', { poll: { _id: 'unknown' } }, {}],
  ['assembly:pollClosed', { pollId: 'p' }, { polls: [{ ...poll, status: 'CLOSED' }] }],
  ['assembly:pollClosed', { _id: 'p' }, { polls: [{ ...poll, status: 'CLOSED' }] }],
  ['assembly:statusChanged', { status: 'IN_PROGRESS' }, { assembly: { ...live.assembly, status: 'IN_PROGRESS' } }],
  ['assembly:statusChanged', {}, {}],
])('%s with %j', (event, payload, changed) => {
  expect(CHANGES[event](payload)(live)).toEqual({ ...live, ...changed });
});

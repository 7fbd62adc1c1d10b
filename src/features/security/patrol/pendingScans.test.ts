/*
 * Exercises flushPendingScans against real list contents in AsyncStorage, with only
 * patrolAPI.scanPoint replaced by a spy. Each test writes a list under PENDING_SCANS_KEY, flushes
 * round 'a', then checks both the returned counts and what is left in storage. The two belong
 * together: a scan counted as pending must still be stored, and one counted as sent or rejected
 * must be gone.
 */
import AsyncStorage from '@react-native-async-storage/async-storage';
import { patrolAPI } from '@/api/patrol';
import { flushPendingScans, getPendingScans, PENDING_SCANS_KEY } from './pendingScans';

const scan = (roundId: string, qrCode: string) => ({
  roundId,
  qrCode,
  status: 'OK',
  clientTimestamp: '2027-03-10T22:00:00.000Z',
});
const keep = (...scans: object[]) => AsyncStorage.setItem(PENDING_SCANS_KEY, JSON.stringify(scans));
/**
 * The body is an object by default because a plain string counts as a proxy's page, which would
 * turn even a 409 into a scan that waits.
 */
const answer = (status: number, data: unknown = { message: 'No' }) => ({
  isAxiosError: true,
  response: { status, data },
});

let send: jest.SpiedFunction<typeof patrolAPI.scanPoint>;
beforeEach(() => {
  send = jest.spyOn(patrolAPI, 'scanPoint').mockResolvedValue();
  return AsyncStorage.clear();
});

test.each([
  ['the line is cut', { isAxiosError: true, code: 'ERR_NETWORK' }, 'pending'],
  ['it takes too long', answer(408), 'pending'],
  ['there are too many', answer(429), 'pending'],
  ['the server is in trouble', answer(503), 'pending'],
  ['somebody else answers', answer(404, '<html>Inicie sesión</html>'), 'pending'],
  ['the building is off for now', answer(403, { code: 'PROPERTY_INACTIVE' }), 'pending'],
  ['the server will never take it', answer(409), 'rejected'],
])('of what is kept, only this one is left or dropped when %s', async (_, failure, outcome) => {
  // CP-2 belongs to round 'b' and must stay whatever happens. CP-3 fails in the middle, so CP-4
  // shows that one failure doesn't stop the rest: CP-1 and CP-4 make up the two sent.
  const all = [scan('a', 'CP-1'), scan('b', 'CP-2'), scan('a', 'CP-3'), scan('a', 'CP-4')];
  await keep(...all);
  send.mockImplementation(async (_round, { qrCode }) => {
    if (qrCode === 'CP-3') throw failure;
  });
  // The computed key comes last and overwrites one of the zeros, so 'pending' expects { sent: 2,
  // rejected: 0, pending: 1 }.
  expect(await flushPendingScans('a')).toEqual({ sent: 2, rejected: 0, pending: 0, [outcome]: 1 });
  expect(await getPendingScans()).toEqual(outcome === 'pending' ? [all[1], all[2]] : [all[1]]);
});

test('once nobody is signed in, the rest waits and isn’t even tried', async () => {
  await keep(scan('a', 'CP-1'), scan('a', 'CP-2'));
  send.mockRejectedValue(answer(401));
  expect(await flushPendingScans('a')).toEqual({ sent: 0, rejected: 0, pending: 2 });
  // After the first 401 the flush throws the same failure again for CP-2 without calling the API,
  // so two scans are pending after a single call.
  expect(send).toHaveBeenCalledTimes(1);
  expect(await getPendingScans('a')).toHaveLength(2);
});

test('photo and voice note go along; an emptied list leaves nothing behind, and what can’t be read stays', async () => {
  await keep({ ...scan('a', 'CP-1'), photoUri: 'file:///1.jpg', audioUri: 'file:///1.m4a' });
  await flushPendingScans('a');
  expect(send).toHaveBeenCalledWith(
    'a',
    expect.objectContaining({
      clientTimestamp: '2027-03-10T22:00:00.000Z',
      photo: expect.objectContaining({ uri: 'file:///1.jpg' }),
      audio: expect.objectContaining({ uri: 'file:///1.m4a', type: 'audio/m4a' }),
    }),
  );
  expect(await AsyncStorage.getItem(PENDING_SCANS_KEY)).toBeNull();

  // The JSON is cut off, so parsing fails and the list reads as empty. With 0 kept out of 0
  // nothing is written, and the broken text survives.
  await AsyncStorage.setItem(PENDING_SCANS_KEY, '[{"roundId":"a"');
  expect(await flushPendingScans('a')).toEqual({ sent: 0, rejected: 0, pending: 0 });
  expect(await AsyncStorage.getItem(PENDING_SCANS_KEY)).toBe('[{"roundId":"a"');
});

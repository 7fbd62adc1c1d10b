/*
 * Checks how failures of many shapes are sorted into kinds, and which of their texts becomes the
 * message.
 */
import { toAsyncDataError } from './asyncDataError';

// A connection that broke counts before the status: an answer with 200 that was cut off is
// "network", yet keeps its 200. Words like "timeout" or "network" in the message of a programming
// error must not make it a lost connection.
test.each([
  [{ response: { status: 401, data: {} } }, 'unauthorized', 401],
  [{ response: { status: 403, data: {} } }, 'forbidden', 403],
  [{ response: { status: 404, data: {} } }, 'notFound', 404],
  [{ response: { status: 422, data: {} } }, 'unknown', 422],
  [{ status: 503 }, 'server', 503],
  [{ code: 'ECONNABORTED' }, 'network', undefined],
  [{ isAxiosError: true, message: 'aborted' }, 'network', undefined],
  [{ isAxiosError: true, response: { status: 200 } }, 'network', 200], // the answer broke off
  [new TypeError('Failed to fetch'), 'network', undefined],
  [new TypeError('NetworkError when attempting to fetch resource.'), 'network', undefined],
  [new Error('timeout'), 'network', undefined],
  [Object.assign(new Error('Loading module /12.js failed.'), { name: 'AsyncRequireError' }), 'network', undefined],
  [new TypeError("Cannot read properties of undefined (reading 'timeout')"), 'unknown', undefined],
  [new ReferenceError('network is not defined'), 'unknown', undefined],
  [new Error('x is undefined'), 'unknown', undefined],
  ['boom', 'unknown', undefined],
  [null, 'unknown', undefined],
])('%j is "%s"', (failure, kind, status) => {
  expect(toAsyncDataError(failure)).toMatchObject({ kind, status, cause: failure });
});

// The order is the server's `message`, its `error`, the exception's own message, then the thrown
// value as text. An empty `message` still hides `error`, as `??` passes over null and undefined
// only: hence "own", not "dup".
test.each([
  [{ response: { status: 400, data: { message: 'Ya existe', error: 'dup' } } }, 'Ya existe'],
  [{ response: { status: 400, data: { error: 'dup' } } }, 'dup'],
  [{ message: 'own', response: { status: 400, data: { message: '', error: 'dup' } } }, 'own'],
  [{ message: 'own', response: { status: 502, data: '<html>' } }, 'own'],
  ['boom', 'boom'],
  [undefined, ''],
])('%j says "%s"', (failure, message) => {
  expect(toAsyncDataError(failure).message).toBe(message);
});

import axios from 'axios';

/** A failed call: `await expect(server.as('guard').get('/users')).rejects.toMatchObject({ status: 403 })`. */
class CallFailed extends Error {
  constructor(
    readonly status: number,
    readonly data: { message?: string; code?: string; [member: string]: unknown },
  ) {
    super(`${status} ${data.message ?? ''}`);
  }
  get code() {
    return this.data.code;
  }
}

/** A small client for tests and demos: each call resolves with the answer's body. A `FormData` body goes as a form. */
export function createClient(baseURL: string, token?: string) {
  const headers = token ? { authorization: `Bearer ${token}` } : {};
  const http = axios.create({ baseURL, headers, proxy: false, validateStatus: () => true });
  // A test reads whatever the route answers.
  const send = async (method: string, url: string, data?: unknown): Promise<any> => {
    const answer = await http.request({ method, url, data });
    if (answer.status >= 300) throw new CallFailed(answer.status, answer.data);
    return answer.data;
  };
  return {
    get: (path: string) => send('GET', path),
    post: (path: string, body?: unknown) => send('POST', path, body),
    put: (path: string, body?: unknown) => send('PUT', path, body),
    patch: (path: string, body?: unknown) => send('PATCH', path, body),
    delete: (path: string, body?: unknown) => send('DELETE', path, body),
  };
}

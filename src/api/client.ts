import axios, {
  AxiosError,
  AxiosHeaders,
  type AxiosRequestConfig,
  type AxiosResponse,
  type InternalAxiosRequestConfig,
} from 'axios';
import { API_URL, getAppVersion, STORAGE_KEYS } from '@/config';
import { profileStore } from '@/platform/profileStore';
import { secureStore } from '@/platform/secureStore';
import { Multipart } from './multipart';
import { normalized } from './normalized';

const TIME_LIMIT = 30_000;
/**
 * For calls that take the server long, because it writes a text or notifies the whole building. With the usual
 * time-out, people would send them again: `post('/ai/message', body, SLOW)`.
 */
export const SLOW = { timeout: 180_000 };

interface Options {
  timeout?: number;
  /** 'text': the response's body as it came, never parsed as JSON. */
  responseType?: 'text';
  /** Sent instead of the session's token. */
  token?: string;
}

let memoryToken: string | null = null;
let everSet = false;
let onUnauthorized: ((why?: string) => void) | null = null;

let signIns = 0;
let sessions = 0;

/** Sets the session's token. From then on the stored one is never read in this run, not even after a sign-out. */
export function setInMemoryToken(token?: string | null) {
  const next = token || null;
  if (next && !memoryToken) signIns += 1;
  if (next !== memoryToken) sessions += 1;
  memoryToken = next;
  if (memoryToken) everSet = true;
}

/** For work that goes on after an answer has come, or hasn't: its next request would be sent with the present token. */
export function watchSession() {
  const [then, since, wasSignedIn] = [sessions, signIns, !!memoryToken];
  return {
    /** False once somebody has signed in or out, or chosen another building. */
    isSame: () => sessions === then,
    /** Whether the person has signed out, and somebody has signed in after them. */
    isOthers: () => wasSignedIn && signIns !== since,
  };
}

/**
 * Awaits what comes right before something is sent: a record that is read once more, a question. Fails if somebody has
 * signed in or out meanwhile, or chosen another unit or building: it would be sent in their name.
 */
export async function beforeSending<T>(coming: Promise<T>): Promise<T> {
  const session = watchSession();
  const result = await coming;
  if (!session.isSame()) throw new Error('It would be sent in the name of another person, unit or building');
  return result;
}

/** The callback runs when the server has ended the session (401), with the server's message. */
export function setOnUnauthorized(callback?: typeof onUnauthorized) {
  onUnauthorized = callback ?? null;
}

let serverIsAhead: number | undefined;
/** The server's time, up to a second late; undefined before the first response, and where a browser hides its date. */
export const serverTime = () => (serverIsAhead === undefined ? undefined : Date.now() + serverIsAhead);
/** The time to compare the server's dates with. Falls back to the phone's own clock, which may be wrong. */
export const timeNow = () => serverTime() ?? Date.now();

const currentToken = async () => memoryToken ?? (everSet ? null : await secureStore.get(STORAGE_KEYS.AUTH_TOKEN));

const sentToken = (config?: AxiosRequestConfig): string | null => {
  const header = AxiosHeaders.from(config?.headers as AxiosHeaders).get('Authorization');
  return typeof header === 'string' && header.startsWith('Bearer ') ? header.slice(7) : null;
};

/** Replaces each copy of the token only while it is the one that was sent: a renewal that comes too late is dropped. */
async function renewToken(sent: string, renewed: string) {
  if (memoryToken === sent) memoryToken = renewed;
  const held = memoryToken;
  const stored = await secureStore.get(STORAGE_KEYS.AUTH_TOKEN);
  // Signed out while the store was being read: writing now would bring the session back.
  if (stored === sent && memoryToken === held) await secureStore.set(STORAGE_KEYS.AUTH_TOKEN, renewed);
}

/**
 * A 401 ends only the session whose token was sent, not one that began or was renewed since. A request without a token
 * ends none: it comes from a screen that was still loading at the sign-out, and the next sign-in may be under way.
 */
async function endSession(sent: string | null, answer: unknown) {
  if (!sent || sent !== (await currentToken().catch(() => null))) return;
  setInMemoryToken(null);
  await Promise.allSettled([secureStore.remove(STORAGE_KEYS.AUTH_TOKEN), profileStore.remove(STORAGE_KEYS.USER_DATA)]);
  const why = (answer as { message?: unknown } | undefined)?.message;
  if (!memoryToken) onUnauthorized?.(typeof why === 'string' ? why : undefined);
}

/** Whether a response is a web page instead of records. A plain "OK" isn't, although some servers label it HTML too. */
const isPage = ({ data, headers }: AxiosResponse) =>
  typeof data === 'string' && data.includes('<') && /^text\/html\b/i.test(String(headers['content-type']));

/** For a page in place of records, a hotel's Wi-Fi sign-in, say: the request never reached our server. */
const notReached = (config?: InternalAxiosRequestConfig) =>
  new AxiosError('network answered with a page', AxiosError.ERR_NETWORK, config);

const client = axios.create({
  baseURL: API_URL,
  headers: { 'Content-Type': 'application/json' },
  transformResponse: [axios.defaults.transformResponse ?? [], normalized].flat(), // of error responses too
});

client.interceptors.request.use(async (config) => {
  const token = !config.headers.has('Authorization') && (await currentToken());
  if (token) config.headers.set('Authorization', `Bearer ${token}`);
  config.headers.set('x-app-version', getAppVersion());
  config.headers.set('x-platform', 'android');
  return config;
});

client.interceptors.response.use(
  async (response) => {
    if (!response.config.responseType && isPage(response)) throw notReached(response.config);
    const answeredAt = Date.parse(String(response.headers.date));
    if (answeredAt) serverIsAhead = answeredAt - Date.now();
    const renewed: unknown = response.headers['x-refreshed-token'];
    const sent = sentToken(response.config);
    if (typeof renewed === 'string' && renewed && sent) await renewToken(sent, renewed).catch(() => undefined);
    return response;
  },
  async (error: AxiosError) => {
    const { response, config } = error;
    if (response?.status !== 401) throw error;
    if (isPage(response)) throw notReached(config);
    // At the sign-in, a 401 means a wrong password.
    if (!config?.url?.includes('/auth/login')) await endSession(sentToken(config), response.data);
    throw error;
  },
);

/** Rejects with an AxiosError: with a `response` only when the server answered, else with a transport `code`. */
async function send<T>(request: AxiosRequestConfig, options: Options = {}): Promise<T> {
  const upload = request.data instanceof Multipart;
  const timeout = options.timeout ?? (upload ? SLOW.timeout : TIME_LIMIT);
  // Not axios's own time-out: on Android it covers connecting only, and a server that stays silent would block forever.
  const limit = new AbortController();
  let timer = setTimeout(() => limit.abort(), timeout);
  try {
    const headers: Record<string, string> = options.token ? { Authorization: `Bearer ${options.token}` } : {};
    const config: AxiosRequestConfig = {
      ...request,
      headers,
      responseType: options.responseType,
      signal: limit.signal,
    };
    if (upload) {
      config.data = await (request.data as Multipart).toFormData();
      headers['Content-Type'] = 'multipart/form-data';
      // Photos take long on a slow connection: an upload that makes progress is not given up.
      config.onUploadProgress = () => {
        clearTimeout(timer);
        timer = setTimeout(() => limit.abort(), timeout);
      };
    }
    return (await client.request<T>(config)).data;
  } catch (error) {
    const { response, config } = error as AxiosError;
    if (!limit.signal.aborted || response) throw error;
    throw new AxiosError(`timeout of ${timeout}ms exceeded`, AxiosError.ECONNABORTED, config);
  } finally {
    clearTimeout(timer);
  }
}

/** Absent and null members of a query are not sent. */
type Query = object;

export const get = <T>(url: string, params?: Query, options?: Options) =>
  send<T>({ method: 'get', url, params }, options);
export const post = <T = void>(url: string, data?: object, options?: Options) =>
  send<T>({ method: 'post', url, data }, options);
export const put = <T = void>(url: string, data?: object, options?: Options) =>
  send<T>({ method: 'put', url, data }, options);
export const patch = <T = void>(url: string, data?: object) => send<T>({ method: 'patch', url, data });

/**
 * A 404 from our server counts as deleted: by somebody else, or by an earlier try whose response got lost. There is no
 * answer to read then.
 */
export async function del<T = void>(url: string, params?: Query): Promise<T | undefined> {
  try {
    return await send<T>({ method: 'delete', url, params });
  } catch (error) {
    const { response } = error as AxiosError;
    const isOurServer = typeof response?.data === 'object'; // a proxy answers with a page
    if (response?.status === 404 && isOurServer) return undefined;
    throw error;
  }
}

/** path`/visits/${id}`: a scanned code with a slash, a question mark or dots stays one segment of the path. */
export const path = (texts: TemplateStringsArray, ...segments: string[]) =>
  String.raw({ raw: texts }, ...segments.map(encodeSegment));

/** Dots alone would lead to another path, even encoded once. */
const encodeSegment = (segment: string) =>
  /^\.\.?$/.test(segment) ? segment.replaceAll('.', '%252E') : encodeURIComponent(segment);

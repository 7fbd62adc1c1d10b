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
import { withoutNulls } from './withoutNulls';

const TIME_LIMIT = 30_000;
/**
 * For calls that take the server long, because it composes something or writes to the whole building. Given up early,
 * they would be made again: `post('/ai/message', body, SLOW)`.
 */
export const SLOW = { timeout: 180_000 };

interface Options {
  timeout?: number;
  /** 'text': the answer as it came, never parsed. */
  responseType?: 'text';
  /** Asks with this token instead of the session's. */
  token?: string;
}

let memoryToken: string | null = null;
let everSet = false;
let onUnauthorized: ((why?: string) => void) | null = null;

/** The session's token. Once one was set, the stored one is never used again in this run, also after a sign-out. */
export function setInMemoryToken(token?: string | null) {
  memoryToken = token || null;
  if (memoryToken) everSet = true;
}

/** Called when the server no longer knows the session, with what it says about that. */
export function setOnUnauthorized(callback?: typeof onUnauthorized) {
  onUnauthorized = callback ?? null;
}

let serverIsAhead: number | undefined;
/** The server's time, rather a little less than it is; undefined until it has answered, and where browsers hide it. */
export const serverTime = () => (serverIsAhead === undefined ? undefined : Date.now() + serverIsAhead);
/** What the server goes by: a phone's own clock may be wrong, and stands in only where the server's time isn't known. */
export const timeNow = () => serverTime() ?? Date.now();

const currentToken = async () => memoryToken ?? (everSet ? null : await secureStore.get(STORAGE_KEYS.AUTH_TOKEN));

const sentToken = (config?: AxiosRequestConfig): string | null => {
  const header = AxiosHeaders.from(config?.headers as AxiosHeaders).get('Authorization');
  return typeof header === 'string' && header.startsWith('Bearer ') ? header.slice(7) : null;
};

/** Each copy is replaced only while it is still the one that was sent: a renewal that comes too late is dropped. */
async function renewToken(sent: string, renewed: string) {
  if (memoryToken === sent) memoryToken = renewed;
  const held = memoryToken;
  const stored = await secureStore.get(STORAGE_KEYS.AUTH_TOKEN);
  // Signed out while the store was being read: writing now would bring the session back.
  if (stored === sent && memoryToken === held) await secureStore.set(STORAGE_KEYS.AUTH_TOKEN, renewed);
}

/**
 * A 401 ends the session that asked, not one that began, or was renewed, while the answer was on its way. Nor does it end a
 * sign-in that is under way: what a screen that is left still asks after the sign-out goes without a token.
 */
async function endSession(sent: string | null, answer: unknown) {
  if (!sent || sent !== (await currentToken().catch(() => null))) return;
  memoryToken = null;
  await Promise.allSettled([secureStore.remove(STORAGE_KEYS.AUTH_TOKEN), profileStore.remove(STORAGE_KEYS.USER_DATA)]);
  const why = (answer as { message?: unknown } | undefined)?.message;
  if (!memoryToken) onUnauthorized?.(typeof why === 'string' ? why : undefined);
}

/** Whether a web page came where records should be. A mere "OK" is none, although servers may call it HTML as well. */
const isPage = ({ data, headers }: AxiosResponse) =>
  typeof data === 'string' && data.includes('<') && /^text\/html\b/i.test(String(headers['content-type']));

/** A hotel's sign-in page, say, or a server under repair: nobody reached ours. */
const notReached = (config?: InternalAxiosRequestConfig) =>
  new AxiosError('network answered with a page', AxiosError.ERR_NETWORK, config);

const client = axios.create({
  baseURL: API_URL,
  headers: { 'Content-Type': 'application/json' },
  transformResponse: [axios.defaults.transformResponse ?? [], withoutNulls].flat(), // failures' answers too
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
    // A wrong password is no dead session.
    if (!config?.url?.includes('/auth/login')) await endSession(sentToken(config), response.data);
    throw error;
  },
);

/** Rejects with an AxiosError: with a `response` only when the server answered, else with a transport `code`. */
async function send<T>(request: AxiosRequestConfig, options: Options = {}): Promise<T> {
  const upload = request.data instanceof Multipart;
  const timeout = options.timeout ?? (upload ? SLOW.timeout : TIME_LIMIT);
  // Our own clock: on Android the platform's limit ends with the connecting, and a silent server holds us forever.
  const limit = new AbortController();
  let clock = setTimeout(() => limit.abort(), timeout);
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
      // Photos take their time on a bad line: what still moves is not given up.
      config.onUploadProgress = () => {
        clearTimeout(clock);
        clock = setTimeout(() => limit.abort(), timeout);
      };
    }
    return (await client.request<T>(config)).data;
  } catch (error) {
    const { response, config } = error as AxiosError;
    if (!limit.signal.aborted || response) throw error;
    throw new AxiosError(`timeout of ${timeout}ms exceeded`, AxiosError.ECONNABORTED, config);
  } finally {
    clearTimeout(clock);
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
 * What the server no longer has is deleted: by somebody else, or at the first try, whose answer got lost. A button that
 * deletes needs no case of its own for it; only there is no answer to read then.
 */
export async function del<T = void>(url: string, params?: Query): Promise<T | undefined> {
  try {
    return await send<T>({ method: 'delete', url, params });
  } catch (error) {
    const { response } = error as AxiosError;
    const isOurServer = typeof response?.data === 'object'; // others answer with a page
    if (response?.status === 404 && isOurServer) return undefined;
    throw error;
  }
}

/** path`/visits/${id}`: a scanned code with a slash, a question mark or dots stays one segment of the path. */
export const path = (texts: TemplateStringsArray, ...segments: string[]) =>
  String.raw({ raw: texts }, ...segments.map(encodeSegment));

const encodeSegment = (segment: string) =>
  /^\.\.?$/.test(segment) ? segment.replaceAll('.', '%252E') : encodeURIComponent(segment);

import { type FormBody, formBody } from '@/platform/formBody';
import { type AnswerSchema, isKnown, readAs, readBody, readOnce, tellDeveloper } from './answers';
import { ApiError, apiErrorForStatus, hasStatus, isLongAgo, safeStatusMessage, UnsentError } from './apiError';
import { type AnyApiPath, type ApiPath, buildApiPath, PathValueError } from './apiPath';
import { asRecord } from './coercion';
import { resolveApiBaseUrl } from './environment';
import { assertDevidPaymentRequest, type Language } from './market';
import { noteServerTime } from './serverClock';
import { sessionChangedUnsent, sessionGuard } from './session/guard';
import type { MobileSession } from './session/record';
import { invalidateMobileSession, mobileSessionOwner } from './session/revision';
import { hasRunOut, renewAfterRefusal, renewBeforeCall, withLatestToken } from './session/tokenRenewal';

type CallOptions = {
  method?: string;
  /** The session the call runs for: it gives the token, and its answer counts only while that session lasts. */
  session?: MobileSession | null;
  /** Screens state the person's language as "x-locale". */
  headers?: Record<string, string>;
  timeoutMs?: number;
  /** Accepts the address of the server to which a download may be redirected. Without it, a redirect fails the call. */
  handsOutAt?: (address: URL) => boolean;
  /** Set where `success: false` is no refusal but an answer, such as that there is no basket yet. */
  mayAnswerNo?: true;
};

type HttpRequestOptions<Path extends string> = CallOptions & ApiPath<Path> & { body?: unknown };

type HttpMultipartOptions<Path extends string> = CallOptions & ApiPath<Path> & { formData: FormData };

type Call = CallOptions & AnyApiPath & { answer?: AnswerSchema<unknown> };

const JSON_TIMEOUT_MS = 15_000;
const UPLOAD_TIMEOUT_MS = 20_000;

/** Sends a JSON call and checks its answer with the schema `answer`. Without a schema it resolves to nothing. */
export async function http<const Path extends string, Answer>(
  options: HttpRequestOptions<Path> & { answer: AnswerSchema<Answer> },
): Promise<Answer>;
export async function http<const Path extends string>(
  options: HttpRequestOptions<Path> & { method: string },
): Promise<void>;
export async function http(options: Call & { body?: unknown }): Promise<unknown> {
  const { method = 'GET', body } = options;
  const path = pathOf(options);
  try {
    assertDevidPaymentRequest(path, method, body);
  } catch (refusal) {
    throw new ApiError((refusal as Error).message, 'CONFIGURATION');
  }
  return send({
    call: options,
    path,
    method,
    timeoutMs: options.timeoutMs ?? JSON_TIMEOUT_MS,
    headers: { 'Content-Type': 'application/json' },
    body: body === undefined ? undefined : JSON.stringify(body, withTidyEmail),
  });
}

/** Phones add a blank after an address that they complete, and servers take it for a part of the address. */
function withTidyEmail(name: string, value: unknown): unknown {
  return typeof value === 'string' && /email$/i.test(name) ? value.trim() : value;
}

export async function httpMultipart<const Path extends string, Answer>(
  options: HttpMultipartOptions<Path> & { answer: AnswerSchema<Answer> },
): Promise<Answer>;
export async function httpMultipart<const Path extends string>(options: HttpMultipartOptions<Path>): Promise<void>;
export async function httpMultipart(options: Call & { formData: FormData }): Promise<unknown> {
  const { headers, body } = await formBody(options.formData);
  return send({
    call: options,
    path: pathOf(options),
    method: options.method ?? 'POST',
    timeoutMs: options.timeoutMs ?? UPLOAD_TIMEOUT_MS,
    headers,
    body,
  });
}

type Exchange = {
  call: Call;
  path: string;
  method: string;
  timeoutMs: number;
  headers: Record<string, string>;
  body: string | FormBody['body'] | undefined;
};

const SIGN_OUT = '/api/auth/logout';
const SESSION_CALLS = ['/api/auth/login', '/api/auth/refresh', SIGN_OUT];

async function send(exchange: Exchange): Promise<unknown> {
  const { call, path, method } = exchange;
  if (!call.session || SESSION_CALLS.includes(path)) return withinTime(exchange);
  const askedAt = Date.now();
  const sendInTime = () => {
    // On a dead line, the new token may have come only in the morning.
    if (method === 'GET' || !isLongAgo(askedAt)) return withinTime(exchange);
    throw new UnsentError(safeStatusMessage(408, resolveErrorLocale(call)), 'TIMEOUT');
  };
  await renewBeforeCall(call.session);
  const session = withLatestToken(call.session);
  try {
    return await sendInTime();
  } catch (error) {
    // The server has not done what it has refused, so the call may go out once more.
    const mayBeOutdated = hasStatus(error, 401) && !isAboutSession(session, path);
    if (!mayBeOutdated || !(await renewAfterRefusal(session))) throw error;
  }
  return sendInTime();
}

async function withinTime(exchange: Exchange): Promise<unknown> {
  const language = resolveErrorLocale(exchange.call);
  const transfer = new AbortController();
  let timer: ReturnType<typeof setTimeout> | undefined;
  let waitOn = () => {};
  const timeout = new Promise<never>((_, reject) => {
    waitOn = () => {
      clearTimeout(timer);
      timer = setTimeout(() => {
        reject(new ApiError(safeStatusMessage(408, language), 'TIMEOUT'));
        transfer.abort();
      }, exchange.timeoutMs);
    };
    waitOn();
  });
  try {
    return await Promise.race([request(exchange, language, transfer.signal, waitOn), timeout]);
  } catch (error) {
    throw error instanceof ApiError ? error : apiErrorForStatus(0, language);
  } finally {
    clearTimeout(timer);
  }
}

/** Sends the request once. `onData` is called for each part of the answer, which keeps the time-out from running. */
async function request(
  exchange: Exchange,
  language: Language,
  signal: AbortSignal,
  onData: () => void,
): Promise<unknown> {
  const { call, path } = exchange;
  const session = call.session && withLatestToken(call.session);
  const assertCurrentSession = sessionGuard();
  const sentAt = Date.now();

  const response = await fetch(resolveApiBaseUrl() + path, {
    method: exchange.method,
    headers: buildHeaders(exchange.headers, call.headers, session),
    body: exchange.body,
    credentials: 'include',
    // A redirect could send the password or the token to another server.
    redirect: call.handsOutAt ? 'follow' : 'error',
    signal,
  });
  // The sign-in page of a café's network answers every request with success: the server has heard nothing.
  const isPage = response.ok && contentType(response).includes('text/html');
  if (isPage && path !== SIGN_OUT) throw apiErrorForStatus(0, language);
  if (response.ok && call.handsOutAt && !isHandedOut(response.url, call.handsOutAt))
    throw apiErrorForStatus(502, language);
  noteServerTime(response.headers.get('date'), sentAt, Date.now());
  const isRead = exchange.method === 'GET' && response.ok;
  const question = [session && mobileSessionOwner(session), language, path].join(' ');
  const tag = response.headers.get('etag');
  const isOld = isRead && isKnown(question, tag, call.answer);
  const content = isOld ? '' : await readContent(response, onData);
  // The body is read to its end all the same: otherwise the phone does not cache it, and the next poll loads it again.
  if (isOld) void response.arrayBuffer().catch(() => undefined);

  if (signal.aborted) throw new ApiError(safeStatusMessage(408, language), 'TIMEOUT');
  // Before anything else: a late 401 of an old session must not make the new one doubt itself.
  if (session) {
    try {
      assertCurrentSession();
    } catch (change) {
      throw response.status === 401 ? sessionChangedUnsent() : change;
    }
  }
  if (!response.ok) {
    if (isByGateway(response, call.path)) throw apiErrorForStatus(503, language);
    throw refusal(response.status, { session, path, language, answer: parse(content, response) });
  }
  // Some servers confirm a sign-out by a bare word, and call it a page or JSON. There is nothing to read in it.
  if (isPage && String(content).includes('<')) throw apiErrorForStatus(0, language);
  if (path === SIGN_OUT) return undefined;
  const read = () => checkAnswer(exchange, parse(content, response), language);
  return isRead && typeof content === 'string' ? readOnce(question, tag ?? content, call.answer, read) : read();
}

function isHandedOut(url: string, isRight: (address: URL) => boolean): boolean {
  const address = new URL(url);
  return address.origin === new URL(resolveApiBaseUrl()).origin && isRight(address);
}

const IDENTITY_CALLS = ['/api/auth/whoami', '/api/auth/refresh'];

/** Elsewhere, a 404 may mean that the server does not have the call, and the app does without it. */
const CALLS_OF_EACH_SERVER = [
  ...SESSION_CALLS,
  ...IDENTITY_CALLS,
  '/api/applications/me',
  '/api/customer/cart',
  '/api/customer/stores',
  '/api/driver/orders/{orderId}/location',
];

/**
 * Whether a gateway in front of the server has refused the call: one that distrusts the address of a whole phone
 * provider, or does not find the server while that restarts. It sends a page or a line of text, and the server JSON.
 */
function isByGateway(response: Response, path: string): boolean {
  // The next user can sign in only once the last one's sign-out has been answered.
  if (path === SIGN_OUT || !contentType(response).startsWith('text/')) return false;
  return response.status === 403 || (response.status === 404 && CALLS_OF_EACH_SERVER.includes(path));
}

/** Whether a refusal of this call means that the session has ended. With an expired token, every call is refused. */
function isAboutSession(session: MobileSession, path: string): boolean {
  return IDENTITY_CALLS.includes(path) && !hasRunOut(session);
}

type Refusal = { session: MobileSession | null | undefined; path: string; language: Language; answer: unknown };

function refusal(status: number, { session, path, language, answer }: Refusal): ApiError {
  const isDoubted = status === 401 || status === 403;
  if (session && isDoubted && isAboutSession(session, path)) {
    invalidateMobileSession(session);
  } else if (session && status === 401) {
    // The person is still signed in, so the message speaks of a missing right and not of signing in again.
    return new ApiError(safeStatusMessage(403, language), 'UNAUTHORIZED', status, answer);
  }
  return apiErrorForStatus(status, language, answer);
}

function contentType(response: Response): string {
  return response.headers.get('content-type') ?? '';
}

/**
 * Content types that are kept as bytes. As text, a CSV file would lose the mark that makes spreadsheets show Arabic.
 */
const DOCUMENT = /^(application\/(pdf|vnd\.)|image\/|text\/csv)/i;

/** Reads the body as text, or as bytes for a document. A refusal whose body breaks off still counts as a refusal. */
async function readContent(response: Response, onData: () => void): Promise<string | Uint8Array> {
  const body = await readBody(response, onData).catch((loss) => {
    if (response.ok) throw loss;
    return new Uint8Array();
  });
  return DOCUMENT.test(contentType(response)) ? body : new TextDecoder().decode(body);
}

function parse(content: string | Uint8Array, response: Response): unknown {
  if (typeof content !== 'string' || !contentType(response).includes('application/json')) return content;
  try {
    return content === '' ? undefined : JSON.parse(content);
  } catch (damage) {
    if (response.ok) throw damage;
    return null;
  }
}

/** Whether the server refuses a call with a status of success, as some do. */
function isRefused({ call: { mayAnswerNo }, path, method }: Exchange, answer: unknown): boolean {
  // What becomes of a session is decided in `sessionCalls`, which reads these answers itself.
  if (mayAnswerNo || SESSION_CALLS.includes(path)) return false;
  const said = asRecord(answer);
  // Some servers write 0 for false. In a read, it may be a count.
  const isNo = (value: unknown) => value === false || (value === 0 && method !== 'GET');
  if (!(isNo(said.success) || isNo(said.ok))) return false;
  if (method !== 'GET') return true;
  // The answer may be a "no", such as that a tablet is blocked. A refusal has only words.
  const { success, ok, error, errors, details, ...rest } = said;
  return Object.values(rest).every((value) => value === null || ['string', 'number'].includes(typeof value));
}

function checkAnswer(exchange: Exchange, answer: unknown, language: Language): unknown {
  const { call } = exchange;
  if (isRefused(exchange, answer)) throw apiErrorForStatus(422, language, answer);
  if (!call.answer) return undefined;
  const { success: isRead, data, error } = readAs(call.answer, answer);
  if (isRead) return data;
  tellDeveloper(`${call.path} was answered otherwise than expected:`, error);
  throw new ApiError(safeStatusMessage(409, language), 'UNKNOWN');
}

// The server takes identity and scope from the token or the cookie alone; what a caller says of them is dropped.
const ASSERTED_IDENTITY =
  /^(authorization|cookie|x-(role|user-role|user-id|tenant-id|customer-id|driver-id|merchant-id|store-id))$/i;

function buildHeaders(
  own: Record<string, string>,
  callers: Record<string, string> = {},
  session: MobileSession | null | undefined,
): Record<string, string> {
  const allowed = Object.entries(callers).filter(([name]) => !ASSERTED_IDENTITY.test(name));
  const headers: Record<string, string> = { Accept: 'application/json', ...own, ...Object.fromEntries(allowed) };
  if (session?.accessToken && !session.applicationOnly) headers.Authorization = `Bearer ${session.accessToken}`;
  // The phone keeps answers without noting who has asked, so the server has to confirm each one.
  if (session) headers['Cache-Control'] = 'max-age=0';
  return headers;
}

function resolveErrorLocale({ headers = {}, session }: CallOptions): Language {
  const stated = headers['x-locale'] || headers['accept-language'] || session?.locale || 'ar';
  return stated.trim().toLowerCase().startsWith('ar') ? 'ar' : 'en';
}

function pathOf(call: Call): string {
  try {
    return buildApiPath(call);
  } catch (error) {
    // An empty id gives the same error as an unknown one, without asking the server.
    if (error instanceof PathValueError) throw apiErrorForStatus(404, resolveErrorLocale(call));
    throw error;
  }
}

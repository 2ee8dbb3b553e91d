import { asRecord, asString, type JsonRecord } from './coercion';
import { hasArabicLetters, type Language } from './market';

type ApiErrorCode =
  | 'CONFIGURATION'
  | 'TIMEOUT'
  | 'NETWORK'
  | 'SESSION_CHANGED'
  | 'UNAUTHORIZED'
  | 'FORBIDDEN'
  | 'NOT_FOUND'
  | 'VALIDATION'
  | 'SERVER'
  | 'UNKNOWN';

/** The error of every failed server call. Screens show its message through `errorText`. */
export class ApiError extends Error {
  override name = 'ApiError';
  readonly code: ApiErrorCode;
  readonly status: number | undefined;
  readonly details: unknown;

  constructor(message: string, code: ApiErrorCode, status?: number, details?: unknown) {
    super(message);
    this.code = code;
    this.status = status;
    this.details = details;
  }
}

/**
 * The server has certainly not carried the call out: it never left the phone, or was refused only for its expired token
 * and could not be repeated.
 */
export class UnsentError extends ApiError {}

/**
 * Whether a press was so long ago that nobody expects its change any more. A phone that was put away on a dead line goes
 * on hours later where it had stopped.
 */
export const isLongAgo = (press: number): boolean => Date.now() - press > 10 * 60_000;

/**
 * Wraps a read that a command needs before it is sent. If the read fails, or takes until nobody expects the command any
 * more, the command counts as not sent.
 */
export async function beforeSending<Result>(look: Promise<Result>): Promise<Result> {
  const pressedAt = Date.now();
  const known = await look.catch((error: unknown) => {
    if (!(error instanceof ApiError) || error.code === 'SESSION_CHANGED') throw error;
    throw new UnsentError(error.message, error.code, error.status, error.details);
  });
  if (isLongAgo(pressedAt)) throw new UnsentError('', 'TIMEOUT');
  return known;
}

/**
 * Wraps a read that belongs to a command and follows it. If the read fails, the answer to the command counts as lost:
 * whatever the read was refused for, the command was carried out.
 */
export async function afterSending<Result>(look: Promise<Result>): Promise<Result> {
  return look.catch((error: Error) => {
    if (hasApiErrorCode(error, 'SESSION_CHANGED')) throw error;
    throw new ApiError(error.message, 'NETWORK');
  });
}

export function hasApiErrorCode(error: unknown, ...codes: ApiErrorCode[]): boolean {
  return error instanceof ApiError && codes.includes(error.code);
}

export function hasStatus(error: unknown, ...statuses: number[]): boolean {
  return error instanceof ApiError && error.status !== undefined && statuses.includes(error.status);
}

/**
 * The body of the server's refusal, in which many servers put code and message below `error`. Empty for every other
 * failure.
 */
export function refusalDetails(error: unknown): JsonRecord {
  const body = asRecord(error instanceof ApiError ? error.details : undefined);
  return { ...body, ...asRecord(body.error) };
}

/**
 * An error code such as QUOTE_NOT_READY or FORBIDDEN, which is meant for developers. A word with a digit counts only if
 * it stands alone: in a sentence it is a coupon or a product, such as EID_2026.
 */
const TECHNICAL_CODE = /\b[A-Z]+(?:_[A-Z]+)+\b|^\s*[A-Z][A-Z0-9_]*\s*$/;

/**
 * The name of a status, or words that only say that something is invalid. A server may send them beside its reason or in
 * place of it.
 */
const NO_REASON = new RegExp(
  '^(bad request|unauthorized|payment required|forbidden( resource)?|access denied|not found|method not allowed|' +
    'not acceptable|conflict|gone|precondition failed|(payload|content|request entity) too large|' +
    'unsupported media type|unprocessable (entity|content)|locked|too many requests|' +
    '((input|request) )?validation (failed|errors?)( \\(.+\\))?|' +
    'invalid( (input|request|data|body|payload|parameters?))?|البيانات( المدخلة)? غير (صالحة|صحيحة))\\.?$',
  'i',
);

/** Addresses, stack traces, internals of the server and the phone, and the types of fields. */
const technicalText = new RegExp(
  [
    'https?://',
    '/api/',
    'stack trace|caused by:|prisma|taskmanager|mutation|bearer|sqlstate|internal server',
    '(access|refresh)[_\\s-]?token',
    '\\{\\s*"',
    'expected (\\w+, received|(string|number|array|one of)\\b)',
  ].join('|'),
  'i',
);

/** Whether a text may be shown to users: it holds no error code, address or stack trace, and says more than a status. */
export const isForPeople = (text: string) =>
  !TECHNICAL_CODE.test(text) && !technicalText.test(text) && !NO_REASON.test(text.trim());

/** Whether a text can be read by users of this language. Names in it may be written in other letters. */
const isWrittenIn = (text: string, language: Language) =>
  language === 'ar' ? hasArabicLetters(text) : /[a-z]/i.test(text);

/**
 * Whether users of this language may read the text of an error. The server words its refusals for users, so its texts
 * count in every language. The app's own errors are English where they are written for developers.
 */
export function isReadableIn(language: Language, text: string, error: Error): boolean {
  const { details } = error as Partial<ApiError>;
  const { error: refusal, message, reason } = refusalDetails(error);
  const isByServer = [details, refusal, message, reason].some((said) => asString(said).trim() === text);
  return isByServer || isWrittenIn(text, language);
}

/**
 * The server's explanation of a failure, if it is written for users, or what the app knows itself: that there is no
 * connection, no right or no server. Its sentence for any other refusal explains nothing, so the caller's own is better.
 */
export function reasonForPeople(error: unknown, language: Language): string | undefined {
  const { error: reason, message } = refusalDetails(error);
  const said = [reason, message].map((text) => asString(text).trim());
  const explains = error instanceof Error && !hasApiErrorCode(error, 'VALIDATION', 'NOT_FOUND', 'UNKNOWN');
  const own = explains && isWrittenIn(error.message, language) ? error.message : undefined;
  // A server that is out of order sends no useful explanation, so the app's own sentence is used.
  return (hasApiErrorCode(error, 'SERVER') ? [own] : [...said, own]).find((text) => text && isForPeople(text));
}

/**
 * Whether the server may have carried the call out although no answer says so. The caller has to read the record again
 * to find out. An answer without a status could not be understood.
 */
export function isAnswerMissing(error: unknown): boolean {
  if (!(error instanceof ApiError) || error instanceof UnsentError) return false;
  return hasApiErrorCode(error, 'TIMEOUT', 'NETWORK', 'SERVER') || (error.code === 'UNKNOWN' && !error.status);
}

/** The record has changed since the user saw it, perhaps through this very command if it was sent twice. */
export function isConflict(error: unknown): boolean {
  return hasStatus(error, 409);
}

/** The command no longer fits the record: it is gone, or somebody else was faster. */
export function isOutdated(error: unknown): boolean {
  return hasStatus(error, 404, 409, 410, 422);
}

const sentences = {
  network: {
    en: 'Unable to connect. Check your connection and try again.',
    ar: 'تعذر الاتصال. تحقق من الشبكة ثم حاول مرة أخرى.',
  },
  timeout: {
    en: 'The request took too long. Please try again.',
    ar: 'استغرق الطلب وقتًا طويلًا. حاول مرة أخرى.',
  },
  unauthorized: {
    en: 'Your session has expired. Please sign in again.',
    ar: 'انتهت صلاحية جلستك. يرجى تسجيل الدخول مرة أخرى.',
  },
  forbidden: {
    en: 'You do not have access to this action.',
    ar: 'لا تملك صلاحية تنفيذ هذا الإجراء.',
  },
  notFound: {
    en: 'The requested content could not be found.',
    ar: 'تعذر العثور على المحتوى المطلوب.',
  },
  validation: {
    en: 'Please review the entered information and try again.',
    ar: 'راجع المعلومات المدخلة ثم حاول مرة أخرى.',
  },
  server: {
    en: 'The service is temporarily unavailable. Please try again.',
    ar: 'الخدمة غير متاحة مؤقتًا. حاول مرة أخرى.',
  },
  request: {
    en: 'The request could not be completed. Please try again.',
    ar: 'تعذر إتمام الطلب. حاول مرة أخرى.',
  },
} satisfies Record<string, Record<Language, string>>;

type Outcome = { code: ApiErrorCode; sentence: keyof typeof sentences };

/** Status 0 stands for a call without an answer. */
function outcomeOf(status: number): Outcome {
  if (status === 0) return { code: 'NETWORK', sentence: 'network' };
  if (status === 408) return { code: 'TIMEOUT', sentence: 'timeout' };
  if (status === 401) return { code: 'UNAUTHORIZED', sentence: 'unauthorized' };
  if (status === 403) return { code: 'FORBIDDEN', sentence: 'forbidden' };
  if (status === 404) return { code: 'NOT_FOUND', sentence: 'notFound' };
  if (status === 400 || status === 422) return { code: 'VALIDATION', sentence: 'validation' };
  if (status >= 500) return { code: 'SERVER', sentence: 'server' };
  return { code: 'UNKNOWN', sentence: 'request' };
}

export function safeStatusMessage(status: number, language: Language): string {
  return sentences[outcomeOf(status).sentence][language];
}

export function apiErrorForStatus(status: number, language: Language, details?: unknown): ApiError {
  return new ApiError(safeStatusMessage(status, language), outcomeOf(status).code, status || undefined, details);
}

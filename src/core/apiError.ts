import { asRecord, type JsonRecord } from './coercion';
import type { Language } from './market';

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

/** The one error of every call to the server. Its message is a sentence that a screen may show as it is. */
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
 * The server cannot have done what it was asked: the call never left the phone, or was refused for its token alone and
 * could not go out again.
 */
export class UnsentError extends ApiError {}

/** For what a command has to read before it goes out: when that fails, the server was not asked for anything. */
export async function beforeSending<Result>(look: Promise<Result>): Promise<Result> {
  return look.catch((error: unknown) => {
    if (!(error instanceof ApiError) || error.code === 'SESSION_CHANGED') throw error;
    throw new UnsentError(error.message, error.code, error.status, error.details);
  });
}

export function hasApiErrorCode(error: unknown, ...codes: ApiErrorCode[]): boolean {
  return error instanceof ApiError && codes.includes(error.code);
}

export function hasStatus(error: unknown, ...statuses: number[]): boolean {
  return error instanceof ApiError && error.status !== undefined && statuses.includes(error.status);
}

/** What the server has said about a refusal. Empty for every other failure. */
export function refusalDetails(error: unknown): JsonRecord {
  return asRecord(error instanceof ApiError ? error.details : undefined);
}

/** A server's code, such as QUOTE_NOT_READY or FORBIDDEN: written for developers. */
const TECHNICAL_CODE = /\b[A-Z][A-Z0-9]*(?:_[A-Z0-9]+)+\b|^\s*[A-Z]+\s*$/;

/** Addresses, traces and the parts of a server: of no use to people. */
const technicalText = new RegExp(
  [
    'https?://',
    '/api/',
    'stack trace|prisma|taskmanager|mutation|bearer|sqlstate|internal server',
    '(access|refresh)[_\\s-]?token',
    '\\{\\s*"',
  ].join('|'),
  'i',
);

/** Whether a text may be shown to users: it holds no error code, address or stack trace. */
export const isForPeople = (text: string) => !TECHNICAL_CODE.test(text) && !technicalText.test(text);

/** Why something failed, in the words of the server where it has any for people. */
export function reasonForPeople(error: unknown): string | undefined {
  const { error: reason, message } = refusalDetails(error);
  const said = typeof reason === 'string' && reason.trim() ? reason : message;
  const own = error instanceof Error ? error.message : undefined;
  // One that is out of order gives no reason, only its own words for that.
  return (hasApiErrorCode(error, 'SERVER') ? [own] : [said, own])
    .map((text) => (typeof text === 'string' && isForPeople(text) ? text.trim() : ''))
    .find(Boolean);
}

/**
 * The call went out, and the server may have done what it was asked, although nothing says so. Reading again tells. An
 * answer without a status is one that nobody could make sense of.
 */
export function isAnswerMissing(error: unknown): boolean {
  if (!(error instanceof ApiError) || error instanceof UnsentError) return false;
  return hasApiErrorCode(error, 'TIMEOUT', 'NETWORK', 'SERVER') || (error.code === 'UNKNOWN' && !error.status);
}

/** The record was changed since the person saw it, perhaps by the very command that is now refused. */
export function isConflict(error: unknown): boolean {
  return hasStatus(error, 409);
}

/** What was asked for no longer fits the record: it is gone, or somebody was faster. */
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

/** Status 0 stands for a call that got no answer. */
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

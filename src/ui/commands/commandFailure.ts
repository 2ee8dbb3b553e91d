import {
  hasApiErrorCode,
  hasStatus,
  isAnswerMissing,
  isConflict,
  isForPeople,
  refusalDetails,
  UnsentError,
} from '@/core/apiError';
import { asString } from '@/core/coercion';
import type { Language } from '@/core/market';
import { DoneBeforeError } from '@/core/runCommand';
import { errorText } from '../dialogs/safeMessage';
import { copyByLanguage } from '../language/copyTable';

const copy = copyByLanguage({
  notSent: {
    ar: 'لم يُرسَل شيء، ولم يتغيّر شيء. حاول مرة أخرى.',
    en: 'This was not sent, and nothing has changed. Try again.',
  },
  stillBusy: {
    ar: 'ما زالت خطوتك السابقة قيد الإرسال. انتظر قليلًا ثم حاول مرة أخرى.',
    en: 'Your last step is still being sent. Wait a moment, then try again.',
  },
  notConfirmed: {
    ar: 'لم يتأكد التنفيذ: لم يصل الرد، وربما تم ما أردته. تحقّق من الاتصال ثم حاول مرة أخرى، ولن يُنفَّذ شيء مرتين.',
    en: 'Not confirmed: no answer came, and it may have been done. Check your connection and try again: nothing is done twice.',
  },
  doneBefore: {
    ar: 'كان هذا قد نُفّذ دون تعديلك الأخير. راجعه قبل أن تكرره.',
    en: 'This had been done already, without your last change. Look at it before you do it again.',
  },
  changedMeanwhile: {
    ar: 'تغيّرت البيانات في هذه الأثناء. راجعها ثم حاول مرة أخرى.',
    en: 'This has changed meanwhile. Look at it, then try again.',
  },
});

/** The same command is still being sent, so this one was not sent. */
export class StillBusyError extends Error {}

/**
 * The record was read again right before sending, and no longer shows what the user agreed to, so nothing was sent. A
 * conflict answer of the server (409) is different: the user's own command may have caused it, if its answer was lost.
 */
export class ChangedMeanwhileError extends Error {
  /** What was read, by query key. It comes on view with the refusal, so that the next press is about it. */
  readonly news: [key: readonly string[], record: unknown][];

  constructor(...news: ChangedMeanwhileError['news']) {
    super();
    this.news = news;
  }
}

/**
 * Whether the server received the command and refused it. Screens explain refusals only: every other failure is
 * explained in the same words everywhere.
 */
export function isRefusal(error: unknown): boolean {
  const wasSent = !(
    error instanceof StillBusyError ||
    error instanceof UnsentError ||
    error instanceof ChangedMeanwhileError
  );
  return wasSent && !isAnswerMissing(error);
}

/** Returns the screen's own sentence for a refusal, or undefined for the usual one. */
export type Explain = (refusal: unknown) => string | undefined;

/** Explains every refusal with `text`, except a missing permission, which has a sentence of its own. */
export const unlessForbidden =
  (text: string): Explain =>
  (refusal) =>
    hasApiErrorCode(refusal, 'FORBIDDEN') ? undefined : text;

/** Explains every refusal with `text`, except a missing permission and a conflict with another user's change. */
export const unlessChanged =
  (text: string): Explain =>
  (refusal) =>
    isConflict(refusal) ? undefined : unlessForbidden(text)(refusal);

/**
 * Sentence that tells the user why a command failed. `explain` is asked about refusals only; whether the command was
 * sent and carried out is said in the same words everywhere. Undefined after a sign-out, as there is nobody to tell.
 */
export function commandFailure(error: unknown, language: Language, explain?: Explain): string | undefined {
  if (hasApiErrorCode(error, 'SESSION_CHANGED')) return undefined;
  if (error instanceof StillBusyError) return copy[language].stillBusy;
  if (error instanceof UnsentError) return copy[language].notSent;
  if (error instanceof DoneBeforeError) return copy[language].doneBefore;
  if (error instanceof ChangedMeanwhileError) return copy[language].changedMeanwhile;
  if (isAnswerMissing(error)) return copy[language].notConfirmed;
  const own = explain?.(error);
  if (own) return own;
  // What was entered may be right, and break a rule that only the server knows: a store may not open yet.
  const said = hasStatus(error, 400, 409, 422) ? reasonBesidesChange(error, language) : undefined;
  return said ?? (isConflict(error) ? copy[language].changedMeanwhile : errorText(error, language));
}

/**
 * The server's own words for a refusal that has another reason than a change of the record, such as a dish that is in an
 * open order. A conflict without a code speaks of a change.
 */
export function reasonBesidesChange(refusal: unknown, language: Language): string | undefined {
  const { code } = refusalDetails(refusal);
  const isChange = code
    ? /CONFLICT|VERSION|STALE|CHANGED|CONCURRENT|TRANSITION/i.test(asString(code))
    : isConflict(refusal);
  return isChange ? undefined : reasonInWords(refusal, language);
}

/**
 * The server's own words for any refusal. Whoever creates something needs them for a conflict, too: there is no record yet
 * that somebody could have changed.
 */
export function reasonInWords(refusal: unknown, language: Language): string | undefined {
  const { message, error } = refusalDetails(refusal);
  const said = [message, error].map((text) => asString(text).trim());
  const reason = said.find((text) => text.includes(' ') && isForPeople(text)) ?? '';
  // Most letters tell the language, as the name of a dish may be written in others.
  const count = (letter: RegExp) => reason.match(letter)?.length ?? 0;
  const isArabic = count(/\p{Script=Arabic}/gu) > count(/[a-z]/gi);
  return reason && isArabic === (language === 'ar') ? reason : undefined;
}

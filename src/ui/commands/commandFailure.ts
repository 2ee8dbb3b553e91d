import { hasApiErrorCode, isAnswerMissing, isConflict, UnsentError } from '@/core/apiError';
import type { Language } from '@/core/market';
import { DoneBeforeError } from '@/core/settle';
import { errorText } from '../dialogs/safeMessage';
import { copyByLanguage } from '../language/copyTable';

const copy = copyByLanguage({
  notSent: {
    ar: 'لم يُرسَل الطلب، ولم يتغيّر شيء. حاول مرة أخرى.',
    en: 'This was not sent, and nothing has changed. Try again.',
  },
  stillBusy: {
    ar: 'ما زال طلبك السابق قيد الإرسال. انتظر قليلًا ثم حاول مرة أخرى.',
    en: 'Your last step is still being sent. Wait a moment, then try again.',
  },
  notConfirmed: {
    ar: 'لم يتأكد التنفيذ: لم يصل الرد، وربما نُفّذ الطلب. تحقّق من الاتصال ثم حاول مرة أخرى، ولن يُنفَّذ مرتين.',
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

/** The last one is still on its way, and this one was not sent. */
export class StillBusyError extends Error {}

/**
 * The record was read right before sending, and no longer shows what the person has agreed to. Nothing was sent. Unlike a
 * refused version it proves nothing about the command: a colleague may have done the same.
 */
export class ChangedMeanwhileError extends Error {}

/** The command has arrived and was not carried out. Of all other failures the screens have nothing to explain. */
export function isRefusal(error: unknown): boolean {
  const wasSent = !(
    error instanceof StillBusyError ||
    error instanceof UnsentError ||
    error instanceof ChangedMeanwhileError
  );
  return wasSent && !isAnswerMissing(error);
}

/** The reason for a refusal in the words of the screen. Nothing leaves it to the usual sentence. */
export type Explain = (refusal: unknown) => string | undefined;

/** For a screen that has one sentence for its refusals. A missing right is told as what it is. */
export const unlessForbidden =
  (text: string): Explain =>
  (refusal) =>
    hasApiErrorCode(refusal, 'FORBIDDEN') ? undefined : text;

/** The same where somebody else may have been faster, which is told as that. */
export const unlessChanged =
  (text: string): Explain =>
  (refusal) =>
    isConflict(refusal) ? undefined : unlessForbidden(text)(refusal);

/**
 * What a person is told of a command that has failed. Only a refusal is for the screen to explain: whether the command
 * was carried out at all is said in the same words everywhere. Nothing for somebody who has signed out.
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
  return isConflict(error) ? copy[language].changedMeanwhile : errorText(error, language);
}

import { hasStatus, isAnswerMissing, refusalDetails } from '@/core/apiError';
import { asString } from '@/core/coercion';
import type { Language } from '@/core/market';
import { StorageError } from '@/platform/storage';
import { reasonInWords } from '@/ui/commands/commandFailure';
import { errorText } from '@/ui/dialogs/safeMessage';
import { registrationCopy } from '@/ui/kits/registration/registrationCopy';
import { applicantCopy } from '../applications/applicant.copy';
import { DocumentMissing, DocumentRefused } from '../applications/documents.api';

/** Which text explains a refusal, by what the server's error code contains. The first match counts. */
const signs = [
  ['duplicate', /ALREADY_EXISTS|DUPLICATE/],
  ['noService', /NO_SERVICE|NOT_SERVICEABLE|COVERAGE/],
  ['invalid', /INVALID|UNKNOWN|INACTIVE|MISMATCH|REQUIRED|NOT_SUPPORTED|SIZE/],
] as const;

/** The server's own name for the reason of a refusal, which stands in one of two fields. */
export function refusalCode(error: unknown): string {
  const { code, error: word } = refusalDetails(error);
  // A number only repeats the status.
  return (asString(code).replace(/^\d+$/, '') || asString(word)).toUpperCase();
}

/** What a refusal of the server is about: an account that exists already, a place without deliveries, or the input. */
export function refusalReason(error: unknown): (typeof signs)[number][0] | undefined {
  const code = refusalCode(error);
  return signs.find(([, sign]) => sign.test(code))?.[0];
}

/** Why a step of a sign-up did not succeed. Without an answer it says only that: the server may have done its part. */
export function registrationErrorMessage(error: unknown, language: Language): string {
  if (error instanceof DocumentRefused) return applicantCopy[language].fileRefused;
  if (error instanceof DocumentMissing) {
    // What the server says of a draft that is gone does not concern the new one.
    const said = hasStatus(error.cause, 404, 410) ? undefined : reasonInWords(error.cause, language);
    return said ?? applicantCopy[language].documentMissing;
  }
  if (error instanceof StorageError) return registrationCopy(language).storageFull;
  if (hasStatus(error, 429)) return registrationCopy(language).tooManyAttempts;
  if (isAnswerMissing(error)) return errorText(error, language) ?? registrationCopy(language).failed;
  const told = registrationCopy(language)[refusalReason(error) ?? 'failed'];
  const said = hasStatus(error, 400, 409, 422) ? reasonInWords(error, language) : undefined;
  return said ? `${told}\n${said}` : told;
}

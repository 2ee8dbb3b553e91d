import { isRecord } from '@/core/coercion';

/** A server's code, such as QUOTE_NOT_READY: written for developers. */
const TECHNICAL_CODE = /\b[A-Z][A-Z0-9]*(?:_[A-Z0-9]+)+\b/;

/** Why there is no price, in the words of the server where it has any for people. */
export function customerFacingQuoteError(error: unknown, fallback: string): string {
  const details = isRecord(error) ? error.details : undefined;
  const { error: reason, message } = isRecord(details) ? details : {};
  const said = typeof reason === 'string' ? reason : message;
  const own = error instanceof Error ? error.message : undefined;
  return [said, own].map(plainText).find(Boolean) ?? fallback;
}

function plainText(text: unknown): string | undefined {
  return typeof text === 'string' && !TECHNICAL_CODE.test(text) ? text.trim() : undefined;
}

import { pictureAddress } from './environment';

/**
 * Whether the server holds what somebody has typed: a text, or a record with texts. It may tidy the blanks and line breaks
 * of what it stores, or put its own address before the path of a picture, and what has arrived must not be sent again for
 * that. Ids, references and amounts are compared exactly instead.
 */
export const sameText = (one: unknown, other: unknown): boolean => comparable(one) === comparable(other);

const comparable = (value: unknown) =>
  JSON.stringify(value, (_, part) =>
    typeof part === 'string' ? pictureAddress(part.trim().replace(/\s+/g, ' ')) : part,
  );

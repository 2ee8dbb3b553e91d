/*
 * Checks which error texts reach a user unchanged and which give way to a plain sentence. The
 * first two tables hand raw text to `safeMessage`. The later tests pass whole errors through
 * `commandFailure` or `errorText`, where the reader's language and the server's answer count too.
 */
import { ApiError, apiErrorForStatus } from '@/core/apiError';
import { commandFailure } from '../commands/commandFailure';
import { premiumDialogCopy } from './dialogCopy';
import { errorText, safeMessage } from './safeMessage';

const { en } = premiumDialogCopy;

// Patterns see the text in capitals. `NETWORK_ERROR` is caught by an underscore pattern, as the
// phrase pattern has a space there. `HTTP_401` holds a lone 401, because an underscore may touch
// the code while a letter or hyphen may not. The rows that expect `genericBody` match no pattern
// and are refused by `isForPeople`.
test.each([
  ['Network request failed', en.network],
  ['TypeError: Failed to fetch', en.network],
  ['timeout of 15000ms exceeded', en.network],
  ['connect ECONNREFUSED 10.0.0.1:443', en.network],
  ['NETWORK_ERROR', en.network],
  ['Device is offline', en.network],
  ['Request failed with status 401', en.session],
  ['HTTP_401', en.session],
  ['SESSION_EXPIRED', en.session],
  ['Error 403: no access', en.forbidden],
  ['PORTAL_ROLE_MISMATCH', en.forbidden],
  ['ACTIVE_MISSIONS_EXIST', en.busyDriver],
  ['INVALID_ORDER_TRANSITION', en.invalidState],
  ['STALE_ORDER_STATE', en.invalidState],
  ['See https://host/x', en.genericBody],
  ['Cannot POST /api/orders', en.genericBody],
  ['refresh token missing', en.genericBody],
  ['{ "error": 1 }', en.genericBody],
  ["Call to function 'File.copy' has been rejected.\n→ Caused by: java.io.IOException", en.genericBody],
  ['ORDER_NOT_FOUND', en.genericBody],
  ['INVALID_IMAGE', en.genericBody],
])('replaces "%s"', (text, sentence) => {
  expect(safeMessage(text, 'en')).toBe(sentence);
});

// Near misses: `Offline` is not the whole phrase `DEVICE IS OFFLINE`, letters touch the 401 in
// NL-7A401C2E, a comma and a point touch the 403 in 1,403.50, and digits touch the 401 in 14015.
test.each([
  'Go offline?',
  'Offline',
  'Turn on device location services.\n\nYou are offline and will not receive new offers. Any active mission remains available.',
  'Your connection was lost. The network of cash points is still open.',
  'Tracking needs a network connection',
  'Fetch the order from the counter',
  'Ticket NL-7A401C2E was opened.',
  'You receive SYP 40,123 and 1,403.50 later.',
  'Order 14015 is ready.',
  'The field first_name_ar is missing',
  'تعذر تحديث المهمة. حدّث الصفحة وتحقق من الاتصال.',
])('shows "%s" as written', (text) => {
  expect(safeMessage(text, 'en')).toBe(text);
});

test('a command that was refused is told in words for people, in the language asked for', () => {
  expect(commandFailure(new Error('Request failed with status 403'), 'ar')).toBe(premiumDialogCopy.ar.forbidden);
  expect(commandFailure(new Error('The store is closed.'), 'en')).toBe('The store is closed.');
  expect(commandFailure(new Error('Store not found'), 'ar')).toBe(premiumDialogCopy.ar.genericBody);
  // A screen's own explanation is not filtered: it may hold an amount that looks like an error code.
  expect(commandFailure(new Error('409'), 'en', () => 'You still owe SYP 401.')).toBe('You still owe SYP 401.');
});

/**
 * The Arabic name in quotes must not make this English sentence count as Arabic. A row below has
 * the reverse, a Latin name in an Arabic sentence.
 */
const inOrder = '"كباب" is in an open order.';
const changed = 'This has changed meanwhile. Look at it, then try again.';

// The same sentence is shown with the code `PRODUCT_IN_OPEN_ORDER` but dropped with another code
// or none. It may stand in `error` or `message`, and a bare `Conflict` in one does not hide it in
// the other.
test.each([
  [{ code: 'PRODUCT_IN_OPEN_ORDER', error: inOrder }, inOrder],
  [{ code: 'PRODUCT_IN_OPEN_ORDER', error: 'Conflict', message: inOrder }, inOrder],
  [{ code: 'PRODUCT_IN_OPEN_ORDER', error: inOrder, message: 'Conflict' }, inOrder],
  [{ code: 'CATALOG_CONFLICT', error: inOrder }, changed],
  [{ error: inOrder }, changed],
  [{ code: 'PRODUCT_IN_OPEN_ORDER', error: 'الطبق "Kebab" في طلب مفتوح.' }, changed],
  [{ code: 'PRODUCT_IN_OPEN_ORDER', error: 'Conflict' }, changed],
  [{ code: 'PRODUCT_IN_OPEN_ORDER', error: 'Foreign key ORDER_LINE failed' }, changed],
])('a conflict with the answer %j', (answer, sentence) => {
  expect(commandFailure(apiErrorForStatus(409, 'en', answer), 'en')).toBe(sentence);
});

test.each([
  [{ code: 'STORE_NOT_READY', error: 'Your store opens once it has a dish.' }, 'Your store opens once it has a dish.'],
  [{ error: 'Validation failed' }, 'Please review the entered information and try again.'],
  [{ message: 'phone: expected string, received null' }, 'Please review the entered information and try again.'],
])('a refusal of what was entered, with the answer %j', (answer, sentence) => {
  expect(commandFailure(apiErrorForStatus(422, 'en', answer), 'en')).toBe(sentence);
});

// Rows without a third value expect the error's own message. The torn file's English sentence is
// kept for an Arabic reader because the answer holds the same words, despite the spaces around
// them; `<html>` does not hold `Upload failed`.
test.each([
  ['the app’s own English', new ApiError('Upload failed', 'SERVER', 502, '<html>'), premiumDialogCopy.ar.genericBody],
  ['the server’s own words', new ApiError('The file is torn.', 'VALIDATION', 422, { error: ' The file is torn. ' })],
  ['an Arabic sentence', new ApiError('تعذر الاتصال.', 'NETWORK')],
])('an Arabic user reads %s only where it was meant for users', (_, error, text = error.message) => {
  expect(errorText(error, 'ar')).toBe(text);
});

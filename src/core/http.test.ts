/*
 * Drives `http` from the outside: the mock `transport` takes the place of `fetch`, records what
 * would leave the phone and plays the server's part. The tests look at how path, body and headers
 * are built, how an answer is read through its schema, how refusals, gateways and network pages
 * are told apart, and how a refused token is renewed. `rejected` counts the calls that end the
 * session. Read answers and new tokens are remembered between calls, so some tests change the
 * user's id to start without them.
 */
import { z } from 'zod';
import { readPart, readWith } from './answers';
import { isAnswerMissing, UnsentError } from './apiError';
import { minorAmount } from './fields';
import { http } from './http';
import { listOf } from './listOf';
import { DEVID } from './market';
import { type MobileSession, mapWhoAmI } from './session/record';
import { advanceMobileSessionRevision, subscribeToMobileSessionInvalidation } from './session/revision';
import { noteNewToken, renewTokensBy } from './session/tokenRenewal';

/**
 * The expiry is far off, so the token does not count as run out. With an expired one, a refused
 * whoami would not end the session, and the tests on `rejected` would fail.
 */
const session: MobileSession = mapWhoAmI({
  user: { id: 'u1', role: 'MERCHANT', isActive: true, approvalStatus: 'APPROVED', locale: 'en' },
  accessToken: 'old-token',
  accessTokenExpiresAt: '2030-01-01T00:00:00Z',
  sessionId: 's1',
});

/**
 * Call counts and `calls[0]` below start from zero in each test, so they hold only while mocks are
 * cleared between tests.
 */
const transport = jest.fn<Promise<Response>, [string, RequestInit]>();
const rejected = jest.fn();
subscribeToMobileSessionInvalidation(() => rejected());

/** These tests look at what goes out, and at how it fails. */
const answer = z.unknown();

// The answer is built inside the function, so each call gets a new `Response`; the body of a
// `Response` can be read only once.
beforeEach(() => {
  globalThis.fetch = transport as unknown as typeof fetch;
  transport.mockImplementation(async () => Response.json({ ok: true }));
});

/**
 * `Headers` ignores case and lists names in lower case, so the tests need not know how
 * `buildHeaders` spells them.
 */
const sentHeaders = (call = 0) => new Headers(transport.mock.calls[call]?.[1].headers);

// The slashes and the question mark of the id are escaped, so it cannot reach another path or add
// a query. `none` is null and is left out of the query.
test('an id becomes one segment of the path, whatever a link made of it', async () => {
  await http({
    path: '/api/orders/{orderId}',
    values: { orderId: '../tenant/users?all=1' },
    query: { q: 'a b', none: null },
    answer,
  });
  expect(transport.mock.calls[0]?.[0]).toBe(`${DEVID.apiOrigin}/api/orders/..%2Ftenant%2Fusers%3Fall%3D1?q=a%20b`);

  // Two dots hold nothing to escape, and a URL would read them as a step up. The path is refused
  // while it is built, as a 404 without a request, so the count stays at 1.
  await expect(http({ path: '/api/orders/{orderId}', values: { orderId: '..' }, answer })).rejects.toMatchObject({
    code: 'NOT_FOUND',
  });
  expect(transport).toHaveBeenCalledTimes(1);
});

// The tidying runs as the replacer of `JSON.stringify`, so it also reaches objects inside lists.
// It goes by names that end in "email": `invoiceEmailFromName` does not, and keeps its blank.
// `trim` also removes the no-break space in front of the first address.
test('the blank that a phone adds to an email address stays behind, wherever the address stands', async () => {
  const drivers = [{ name: 'Sami ', email: 'sami@example.com ' }];
  await http({
    method: 'POST',
    path: '/api/orders',
    body: { ownerEmail: '\u00a0rana@example.com ', drivers, invoiceEmailFromName: 'Rana ' },
  });
  expect(JSON.parse(String(transport.mock.calls[0]?.[1].body))).toEqual({
    ownerEmail: 'rana@example.com',
    drivers: [{ name: 'Sami ', email: 'sami@example.com' }],
    invoiceEmailFromName: 'Rana ',
  });
});

test('the server hears who is asking from the token alone', async () => {
  // Three of these headers assert an identity and are dropped whatever their case. `x-locale` says
  // nothing about who is asking and passes.
  const headers = { 'X-Tenant-Id': 't2', AUTHORIZATION: 'Bearer stolen', cookie: 'a=b', 'x-locale': 'en' };
  await http({ path: '/api/orders', session, headers, answer });
  expect(Object.fromEntries(sentHeaders())).toEqual({
    accept: 'application/json',
    'content-type': 'application/json',
    'x-locale': 'en',
    authorization: 'Bearer old-token',
    'cache-control': 'max-age=0',
  });
  // An applicant's session still holds an access token here, so the missing header shows that
  // `applicationOnly` holds it back.
  await http({ path: '/api/orders', session: { ...session, applicationOnly: true }, answer });
  expect(sentHeaders(1).has('authorization')).toBe(false);
  // An applicant is known by a cookie, and the phone's store of answers looks at neither.
  expect(sentHeaders(1).get('cache-control')).toBe('max-age=0');
});

// A language that does not begin with "ar" gets the English sentence, as "en-GB" does. Status 409
// has no code of its own and ends as UNKNOWN; `checkAnswer` uses the same sentence for an answer
// it cannot read.
test.each([
  [401, 'ar', 'UNAUTHORIZED', 'انتهت صلاحية جلستك. يرجى تسجيل الدخول مرة أخرى.'],
  [404, 'en-GB', 'NOT_FOUND', 'The requested content could not be found.'],
  [408, 'en', 'TIMEOUT', 'The request took too long. Please try again.'],
  [409, 'en', 'UNKNOWN', 'The request could not be completed. Please try again.'],
  [422, 'en', 'VALIDATION', 'Please review the entered information and try again.'],
  [502, 'en', 'SERVER', 'The service is temporarily unavailable. Please try again.'],
])('status %i in %s is %s', async (status, locale, code, message) => {
  transport.mockImplementation(async () => Response.json({ code: 'WHY' }, { status }));
  const call = http({ path: '/api/orders', headers: { 'x-locale': locale }, answer });
  await expect(call).rejects.toMatchObject({ name: 'ApiError', status, code, message, details: { code: 'WHY' } });
});

// The second body is given no content type, so `Response` labels it plain text. It is therefore
// not taken for a network's page, but reaches the schema as a string and fails there, as the
// object does.
test('an answer of the wrong shape ends in a sentence', async () => {
  const orders = () => http({ path: '/api/orders', answer: z.array(z.string()), headers: { 'x-locale': 'en' } });
  for (const answer of [() => Response.json({ a: 1 }), () => new Response('<!doctype html>')]) {
    transport.mockImplementation(async () => answer());
    await expect(orders()).rejects.toMatchObject({ code: 'UNKNOWN', message: expect.stringMatching(/^The request/) });
  }
});

/**
 * `stops` is changed by a transform and then piped into a second schema, so the tolerant reading
 * has to reach through both to turn the number 9 into text.
 */
const bill = z.object({
  id: z.string(),
  number: z.string(),
  total: z.number(),
  note: z.string().nullable(),
  isPaid: z.boolean(),
  hours: z.record(z.string(), z.string()),
  stops: z
    .array(z.object({ storeId: z.string() }).transform(({ storeId }) => storeId))
    .pipe(z.array(z.string()).max(9)),
});

const hours = { sat: '9-17' };

// In the first row, 7 becomes "7", "12.50" becomes 12.5, 1 becomes true and the empty list becomes
// an empty record. The missing `note` reads as null because its schema allows null. The rows that
// expect undefined mark the limits: 2 is no boolean, an empty text is no number, and a list with
// entries is no record.
test.each([
  [
    { id: 7, number: 8, total: '12.50', isPaid: 1, hours: [], stops: [{ storeId: 9 }] },
    { hours: {}, stops: ['9'] },
  ],
  [
    { id: '7', number: '8', total: 12.5, note: null, isPaid: true, hours, stops: null },
    { hours, stops: [] },
  ],
  // What is missing or wrong stays so: it must not read as "nothing is owed".
  [{ id: '7', number: '8', total: 12.5, note: null, isPaid: true, hours }, undefined],
  [{ id: '7', total: 12.5, note: null, isPaid: true, hours, stops: [] }, undefined],
  [{ id: '7', number: '8', total: 'about 12', note: null, isPaid: true, hours, stops: [] }, undefined],
  [{ id: '7', number: '8', total: '', note: null, isPaid: true, hours, stops: [] }, undefined],
  [{ id: '7', number: '8', total: 12.5, note: null, isPaid: 2, hours, stops: [] }, undefined],
  [{ id: '7', number: '8', total: 12.5, note: null, isPaid: true, hours: ['9-17'], stops: [] }, undefined],
])('one answer is written in several ways: %j', async (written, expected) => {
  transport.mockImplementation(async () => Response.json(written));
  // A failed call becomes undefined, which is also what `expected && ...` gives for the rows
  // without an expected value.
  const read = await http({ path: '/api/orders', answer: bill }).catch(() => undefined);
  expect(read).toEqual(expected && { id: '7', number: '8', total: 12.5, note: null, isPaid: true, ...expected });
});

// The first amount is above the largest integer that a JavaScript number holds exactly, about 9 ×
// 10^15, so it survives only as text. 1500 would be exact, but is refused too: once parsed, a
// number does not show whether it has lost digits.
test('an amount that has to be exact is not taken from a number', async () => {
  const paid = () => http({ path: '/api/orders', answer: z.object({ paidMinor: minorAmount }) });
  transport.mockImplementation(async () => Response.json({ paidMinor: '12345678901234567' }));
  expect(await paid()).toEqual({ paidMinor: '12345678901234567' });
  transport.mockImplementation(async () => Response.json({ paidMinor: 1500 }));
  await expect(paid()).rejects.toMatchObject({ code: 'UNKNOWN' });
});

// An empty JSON body is parsed to undefined, which a list schema refuses like a missing list. A
// null in the body is the server's way of writing an empty list.
test('an empty body is no empty list, and null is one', async () => {
  const headers = { 'content-type': 'application/json' };
  const orders = () => http({ path: '/api/orders', answer: z.array(z.string()) });
  transport.mockImplementation(async () => new Response('', { headers }));
  await expect(orders()).rejects.toMatchObject({ code: 'UNKNOWN' });
  transport.mockImplementation(async () => Response.json(null));
  expect(await orders()).toEqual([]);
});

// For a command, false or 0 in `success` is enough for a refusal. In a read, 0 may be a count, and
// false is a refusal only if the other fields are texts, numbers or null. `error`, `errors` and
// `details` are set aside first, so the false inside `details` does not matter, while
// `accessAllowed: false` or an empty `orders` list makes it an answer. `mayAnswerNo` skips the
// check, also for a POST.
test.each([
  ['a command', { method: 'POST', path: '/api/orders' }, { success: false, isOpen: false }, true],
  ['a command', { method: 'POST', path: '/api/orders' }, { success: 0, message: 'Too late.' }, true],
  ['a sum', { path: '/api/orders' }, { success: 0, failed: 3 }, false],
  ['a read', { path: '/api/orders' }, { ok: false, message: 'Not yours.', status: 403, data: null }, true],
  ['a read', { path: '/api/orders' }, { success: false, error: {}, errors: [{}], details: { isOpen: false } }, true],
  ['a blocked tablet', { path: '/api/merchant/devices/me' }, { success: false, accessAllowed: false }, false],
  ['an empty list', { path: '/api/orders' }, { success: false, orders: [] }, false],
  ['no basket yet', { path: '/api/customer/cart', mayAnswerNo: true }, { success: false, message: 'None.' }, false],
  ['a price', { method: 'POST', path: '/api/orders', mayAnswerNo: true }, { success: false }, false],
] as const)(
  'a refusal with a status of success is one, and a "no" is none: %s',
  async (_, asked, written, isRefused) => {
    transport.mockImplementation(async () => Response.json(written));
    const call = http({ ...asked, answer: z.unknown() }).catch((error) => error);
    // A refusal carries the whole body in `details`, so a screen can still read the server's
    // reason. An answer comes back as it was written.
    expect(await call).toMatchObject(isRefused ? { code: 'VALIDATION', status: 422, details: written } : written);
  },
);

test('a development build names the field by which a record is left out, or a whole answer fails', async () => {
  // The warnings depend on `NODE_ENV`. A copy is put in place of the environment, so `restore`
  // brings back the untouched one for the tests that follow.
  const environment = jest.replaceProperty(process, 'env', { ...process.env, NODE_ENV: 'development' });
  const warn = jest.spyOn(console, 'warn').mockImplementation();
  const drivers = z.object({ drivers: listOf(z.object({ id: z.string(), phone: z.string() })) });
  const ask = () => http({ path: '/api/tenant/drivers', answer: drivers });
  // `d1` has no phone and is left out, while `d2` stays: one bad record does not cost the list.
  transport.mockImplementation(async () => Response.json({ drivers: [{ id: 'd1' }, { id: 'd2', phone: '0933' }] }));
  expect(await ask()).toEqual({ drivers: [{ id: 'd2', phone: '0933' }] });
  expect(warn.mock.lastCall?.join(' ')).toMatch(/"phone"/);

  // Here the outer object itself is wrong, so there is nothing to leave out and the call fails.
  // The warning begins with the path, to tell which answer it was.
  transport.mockImplementation(async () => Response.json([]));
  await expect(ask()).rejects.toThrow();
  expect(warn.mock.lastCall?.join(' ')).toMatch(/^\/api\/tenant\/drivers .*expected object/s);

  const policy = z.object({ limit: z.number() });
  // `readWith` and `readPart` are used without a call, so their warnings have no path. `readWith`
  // throws, while `readPart` gives undefined and names the part that was lost.
  expect(() => readWith((given) => policy.parse(given), { limit: 'high' })).toThrow();
  expect(warn.mock.lastCall?.join(' ')).toMatch(/^An answer cannot be read: limit/);
  expect(readPart('policy', policy, { limit: null })).toBeUndefined();
  expect(warn.mock.lastCall?.join(' ')).toMatch(/policy\. limit/);
  // The earlier warnings are cleared first, as the next check is that a part that is missing or
  // null causes none.
  warn.mockClear();
  expect([readPart('policy', policy, undefined), readPart('policy', policy, null)]).toEqual([undefined, undefined]);
  expect(warn).not.toHaveBeenCalled();
  environment.restore();
  warn.mockRestore();
});

test('a call that gets no answer says which way it failed', async () => {
  // `withinTime` turns any error that is not an `ApiError` into one for status 0, which becomes
  // NETWORK without a status.
  transport.mockRejectedValue(new TypeError('Network request failed'));
  await expect(http({ path: '/api/orders', answer })).rejects.toMatchObject({ code: 'NETWORK', status: undefined });

  // This request settles only when it is aborted. The timer rejects with TIMEOUT before it aborts,
  // so the race is decided by then; in the other order, the abort could pass for a network
  // failure.
  transport.mockImplementation(
    (_, { signal }) => new Promise((_, reject) => signal?.addEventListener('abort', reject)),
  );
  const slow = http({ path: '/api/orders', timeoutMs: 20, answer });
  await expect(slow).rejects.toMatchObject({ code: 'TIMEOUT', status: undefined });
});

// With 200, the broken JSON throws, and the call ends as if no answer had come, since nobody can
// tell what it said. With 409, the status has already said enough: the body is read as null and
// the refusal stands.
test('an answer that breaks off half way is none, and a refusal stays one', async () => {
  const cutOff = (status: number) => async () =>
    new Response('[{"id":"o1","sta', { status, headers: { 'content-type': 'application/json' } });
  transport.mockImplementation(cutOff(200));
  expect(isAnswerMissing(await http({ path: '/api/orders', answer }).catch((error) => error))).toBe(true);
  transport.mockImplementation(cutOff(409));
  await expect(http({ path: '/api/orders', answer })).rejects.toMatchObject({ status: 409 });
});

/** Comes in parts, each a moment after the one before. */
function inParts(parts: string[], pause: number, end: 'whole' | 'silence' = 'whole') {
  return async () => {
    const body = new ReadableStream({
      async start(line) {
        for (const part of parts) {
          await new Promise((resolve) => setTimeout(resolve, pause));
          line.enqueue(new TextEncoder().encode(part));
        }
        if (end === 'whole') line.close();
      },
    });
    return new Response(body, { headers: { 'content-type': 'application/json' } });
  };
}

// Five parts at 25 ms take 125 ms, more than the limit of 60, but each part starts the limit anew.
// With "silence", the last part comes at 25 ms and the time runs out at 85. Both fit into the 200
// ms that `read` lets pass.
test('a slow line is waited for as long as it brings something', async () => {
  // The test's own clock: a busy machine may pause for longer than the line may.
  jest.useFakeTimers({ doNotFake: ['nextTick', 'queueMicrotask'] });
  const read = async () => {
    // The error is caught at once, because the call may fail while the clock is still being moved
    // on, before anybody waits for `reading`.
    const reading = http({ path: '/api/orders', timeoutMs: 60, answer }).catch((error) => error);
    await jest.advanceTimersByTimeAsync(200);
    return reading;
  };
  transport.mockImplementation(inParts(['["', 'ح', 'م', 'ص', '"]'], 25));
  expect(await read()).toEqual(['حمص']);
  transport.mockImplementation(inParts(['["a"'], 25, 'silence'));
  expect(await read()).toMatchObject({ code: 'TIMEOUT' });
  jest.useRealTimers();
});

// `toBe` asks for the very same object, which spares screens a new render. The text of the answer
// is compared for the same user, language and path, so `u2` gets an object of its own though the
// text is equal.
test('an answer that has not changed is not read again', async () => {
  const answer = z.array(z.object({ id: z.string() }));
  const read = (changes: Partial<MobileSession> = {}) =>
    http({ path: '/api/orders', session: { ...session, ...changes }, answer });
  transport.mockImplementation(async () => Response.json([{ id: '1' }]));
  const first = await read();
  expect(await read()).toBe(first);
  expect(await read({ id: 'u2' })).not.toBe(first);

  const headers = { etag: '"1"' };
  transport.mockImplementation(async () => Response.json([{ id: '1' }], { headers }));
  const tagged = await read();
  // The tag is the same, so the earlier result is returned without parsing this body. The schema
  // would refuse its text, which is how the test notices if it is read after all.
  transport.mockImplementation(async () => new Response('nobody looks in here', { headers }));
  expect(await read()).toBe(tagged);
});

// Neither call has a schema that could fail, so without the check on pages both would pass for
// done. The sign-out is let through the first check, and is caught later by the "<" in its body.
test('a page that a network puts in the way is no answer of the server', async () => {
  transport.mockImplementation(
    async () => new Response('<h1>Welcome</h1>', { headers: { 'content-type': 'text/html' } }),
  );
  await expect(http({ method: 'POST', path: '/api/orders' })).rejects.toMatchObject({ code: 'NETWORK' });
  await expect(http({ method: 'POST', path: '/api/auth/logout' })).rejects.toMatchObject({ code: 'NETWORK' });
});

// A sign-out returns before its body is parsed; as JSON, the bare word would throw. Labelled as a
// page it passes too, as it holds no "<".
test.each(['application/json', 'text/html'])('a sign-out that is confirmed by a bare word counts: %s', async (type) => {
  transport.mockImplementation(async () => new Response('OK', { headers: { 'content-type': type } }));
  await expect(http({ method: 'POST', path: '/api/auth/logout' })).resolves.toBeUndefined();
});

// The check runs before anything is sent, and its message is kept as it is, so callers can tell
// this case by the message.
test('a payment that this market does not offer never leaves the device', async () => {
  const call = http({ method: 'POST', path: '/api/finance/v2/payouts' });
  await expect(call).rejects.toMatchObject({ code: 'CONFIGURATION', message: 'DEVID_ONLINE_PAYMENTS_DISABLED' });
  expect(transport).not.toHaveBeenCalled();
});

// Only a call that asks who the user is can end the session, by 401 or 403. Elsewhere a 403 may
// mean a missing right and a 401 an old token. Without a session there is nothing to end.
test.each([
  ['/api/orders', 401, session, false],
  ['/api/auth/whoami', 401, session, true],
  ['/api/auth/whoami', 403, session, true],
  ['/api/orders', 403, session, false],
  ['/api/auth/whoami', 401, undefined, false],
])('%s answered with %i: %#', async (path, status, caller, endsSession) => {
  transport.mockImplementation(async () => Response.json({}, { status }));
  await expect(http({ path: path as '/api/orders', session: caller, answer })).rejects.toThrow();
  expect(rejected).toHaveBeenCalledTimes(endsSession ? 1 : 0);
});

// The server answers in JSON, so a refusal of type text/ comes from something in front of it and
// is shown as 503, a passing fault. A 403 of that kind counts for any path but the sign-out, a 404
// only for calls that each server is known to have. The list holds paths with their placeholders,
// so the location call is matched before its id is filled in.
test.each([
  ['/api/auth/whoami', 403, '<h1>Access denied</h1>', 503],
  ['/api/orders', 403, 'error code: 1010', 503],
  ['/api/auth/whoami', 404, '404 page not found', 503],
  ['/api/driver/orders/{orderId}/location', 404, '<h1>Not found</h1>', 503],
  ['/api/customer/cart', 404, '<h1>Not found</h1>', 503],
  // While this is not answered, nobody else can sign in.
  ['/api/auth/logout', 404, '404 page not found', 404],
  // A server that does not have this call.
  ['/api/orders', 404, '<h1>Not found</h1>', 404],
])('%s answered with %i by a gateway: %s', async (path, status, text, seenAs) => {
  const headers = { 'content-type': text.startsWith('<') ? 'text/html' : 'text/plain' };
  transport.mockImplementation(async () => new Response(text, { status, headers }));
  const call = http({ path: path as '/api/orders/{orderId}/location', values: { orderId: 'o1' }, session, answer });
  await expect(call).rejects.toMatchObject({ status: seenAs });
  // The gateway is recognised before the refusal is handled, so even a 403 on whoami leaves the
  // session alone.
  expect(rejected).not.toHaveBeenCalled();
});

// The session changes while the request is under way. The guard was taken before `fetch` and is
// asked before the status is looked at; in the other order, the 401 on whoami would end the
// session of the person who has just signed in.
test('when somebody else has signed in, an answer is dropped, and a late 401 does not doubt the new session', async () => {
  transport.mockImplementation(async () => {
    advanceMobileSessionRevision();
    return Response.json({}, { status: 401 });
  });
  await expect(http({ path: '/api/auth/whoami', session, answer })).rejects.toMatchObject({ code: 'SESSION_CHANGED' });
  expect(rejected).not.toHaveBeenCalled();
});

describe('a call whose token the server refuses', () => {
  const placeOrder = () => http({ method: 'POST', path: '/api/orders', session, answer });
  const renew = jest.fn<Promise<void>, []>();
  let end: () => void;

  // This server accepts the new token alone, so the outcome shows which token a request carried.
  // `end` takes the renewal away again, so that the 401 of other tests stays final.
  beforeEach(() => {
    end = renewTokensBy(renew);
    transport.mockImplementation(async (_, { headers }) => {
      const isCurrent = new Headers(headers).get('authorization') === 'Bearer new-token';
      return Response.json({ ok: true }, { status: isCurrent ? 200 : 401 });
    });
  });
  afterEach(() => end());

  test('goes out once more when the person stays the same, or says that it was not allowed', async () => {
    // The renewal ends well but brings no new token, so the call is not repeated. The code remains
    // UNAUTHORIZED, while the message is that of a 403, because signing in again would not help.
    renew.mockResolvedValue(undefined);
    await expect(placeOrder()).rejects.toMatchObject({
      code: 'UNAUTHORIZED',
      message: 'You do not have access to this action.',
    });
    expect(transport).toHaveBeenCalledTimes(1);

    // The order goes out with the old token, is refused, and goes out again with the new one: two
    // requests on top of the first, so 3.
    renew.mockImplementation(async () => noteNewToken({ ...session, accessToken: 'new-token' }));
    await expect(placeOrder()).resolves.toEqual({ ok: true });
    expect(transport).toHaveBeenCalledTimes(3);
  });

  // The renewal takes eight hours. An expired token is renewed before sending, so the first change
  // stops at 0 requests. A token that still looks valid is sent and refused once, and the repeat
  // is stopped, so 1. A read changes nothing on the server and goes out however late it is.
  test.each([
    ['a change that has not gone out yet', 'POST', '2020-01-01T00:00:00Z', 0],
    ['a change that was refused at night', 'POST', '2030-01-01T00:00:00Z', 1],
    ['a read', 'GET', '2020-01-01T00:00:00Z', 1],
  ])('gets a new one only in the morning: %s', async (_, method, accessTokenExpiresAt, requests) => {
    // Each row has a user of its own, as a token noted for an earlier one would be used at once,
    // and no renewal would take place.
    const tired = { ...session, id: `${method} ${requests}`, accessTokenExpiresAt };
    const clock = jest.spyOn(Date, 'now');
    renew.mockImplementation(async () => {
      // From here on `Date.now` stands still at eight hours later, which `send` compares with the
      // time at which the call was asked for.
      clock.mockReturnValue(Date.now() + 8 * 60 * 60_000);
      noteNewToken({ ...session, id: tired.id, accessToken: 'new-token' });
    });
    const outcome = await http({ method, path: '/api/orders', session: tired, answer }).catch((error) => error);
    clock.mockRestore();
    expect(outcome instanceof UnsentError).toBe(method === 'POST');
    expect(transport).toHaveBeenCalledTimes(requests);
  });
});

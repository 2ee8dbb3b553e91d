import { z } from 'zod';
import { http, httpMultipart } from './http';
import { DEVID } from './market';
import { type MobileSession, mapWhoAmI } from './session/record';
import { advanceMobileSessionRevision, subscribeToMobileSessionInvalidation } from './session/revision';
import { duringSessionRenewal, noteRenewedSession } from './session/traffic';

const session: MobileSession = mapWhoAmI({
  user: { id: 'u1', role: 'MERCHANT', isActive: true, approvalStatus: 'APPROVED', locale: 'en' },
  accessToken: 'old-token',
  accessTokenExpiresAt: '2030-01-01T00:00:00Z',
  sessionId: 's1',
});

const transport = jest.fn<Promise<Response>, [string, RequestInit]>();
const rejected = jest.fn();
subscribeToMobileSessionInvalidation((_, reason) => rejected(reason));

beforeEach(() => {
  globalThis.fetch = transport as unknown as typeof fetch;
  transport.mockImplementation(async () => Response.json({ ok: true }));
});

const sentHeaders = (call = 0) => new Headers(transport.mock.calls[call]?.[1].headers);

test('an id becomes one segment of the path, whatever a link made of it', async () => {
  await http({
    path: '/api/orders/{orderId}',
    values: { orderId: '../tenant/users?all=1' },
    query: { q: 'a b', none: null },
  });
  expect(transport.mock.calls[0]?.[0]).toBe(`${DEVID.apiOrigin}/api/orders/..%2Ftenant%2Fusers%3Fall%3D1?q=a%20b`);

  await expect(http({ path: '/api/orders/{orderId}', values: { orderId: '..' } })).rejects.toMatchObject({
    code: 'NOT_FOUND',
  });
  expect(transport).toHaveBeenCalledTimes(1);
});

test('the server hears who is asking from the token alone', async () => {
  const headers = { 'X-Tenant-Id': 't2', AUTHORIZATION: 'Bearer stolen', cookie: 'a=b', 'x-locale': 'en' };
  await http({ path: '/api/orders', session, headers });
  expect(Object.fromEntries(sentHeaders())).toEqual({
    accept: 'application/json',
    'content-type': 'application/json',
    'x-locale': 'en',
    authorization: 'Bearer old-token',
  });
  await http({ path: '/api/orders', session: { ...session, applicationOnly: true } });
  expect(sentHeaders(1).has('authorization')).toBe(false);
});

test.each([
  [401, 'ar', 'UNAUTHORIZED', 'انتهت صلاحية جلستك. يرجى تسجيل الدخول مرة أخرى.'],
  [404, 'en-GB', 'NOT_FOUND', 'The requested content could not be found.'],
  [408, 'en', 'TIMEOUT', 'The request took too long. Please try again.'],
  [409, 'en', 'UNKNOWN', 'The request could not be completed. Please try again.'],
  [422, 'en', 'VALIDATION', 'Please review the entered information and try again.'],
  [502, 'en', 'SERVER', 'The service is temporarily unavailable. Please try again.'],
])('status %i in %s is %s', async (status, locale, code, message) => {
  transport.mockImplementation(async () => Response.json({ code: 'WHY' }, { status }));
  const call = http({ path: '/api/orders', headers: { 'x-locale': locale } });
  await expect(call).rejects.toMatchObject({ name: 'ApiError', status, code, message, details: { code: 'WHY' } });
});

test('an answer of the wrong shape ends in a sentence', async () => {
  const orders = () => http({ path: '/api/orders', answer: z.array(z.string()), headers: { 'x-locale': 'en' } });
  for (const answer of [() => Response.json({ a: 1 }), () => new Response('<!doctype html>')]) {
    transport.mockImplementation(async () => answer());
    await expect(orders()).rejects.toMatchObject({ code: 'UNKNOWN', message: expect.stringMatching(/^The request/) });
  }
});

test('a call that gets no answer says which way it failed', async () => {
  transport.mockRejectedValue(new TypeError('Network request failed'));
  await expect(http({ path: '/api/orders' })).rejects.toMatchObject({ code: 'NETWORK', status: undefined });

  transport.mockImplementation(
    (_, { signal }) => new Promise((_, reject) => signal?.addEventListener('abort', reject)),
  );
  const slow = http({ path: '/api/orders', timeoutMs: 20 });
  await expect(slow).rejects.toMatchObject({ code: 'TIMEOUT', status: undefined });
});

test('a page that a network puts in the way is no answer of the server', async () => {
  transport.mockImplementation(
    async () => new Response('<h1>Welcome</h1>', { headers: { 'content-type': 'text/html' } }),
  );
  await expect(http({ method: 'POST', path: '/api/orders' })).rejects.toMatchObject({ code: 'NETWORK' });
});

test('a payment that this market does not offer never leaves the device', async () => {
  const call = http({ method: 'POST', path: '/api/finance/v2/payouts' });
  await expect(call).rejects.toMatchObject({ code: 'CONFIGURATION', message: 'DEVID_ONLINE_PAYMENTS_DISABLED' });
  expect(transport).not.toHaveBeenCalled();
});

test.each([
  ['/api/orders', 401, session, 'resource'],
  ['/api/auth/whoami', 401, session, 'session'],
  ['/api/auth/whoami', 403, session, 'session'],
  ['/api/orders', 403, session, undefined],
  ['/api/orders', 401, undefined, undefined],
])('%s answered with %i: %#', async (path, status, caller, reason) => {
  transport.mockImplementation(async () => Response.json({}, { status }));
  await expect(http({ path: path as '/api/orders', session: caller })).rejects.toThrow();
  expect(rejected.mock.calls).toEqual(reason ? [[reason]] : []);
});

describe('when the session changes while a call is under way', () => {
  const answerAfterChange = (status: number) =>
    transport.mockImplementation(async () => {
      advanceMobileSessionRevision();
      return Response.json({}, { status });
    });
  const upload = (currentSession?: () => MobileSession) =>
    httpMultipart({ path: '/api/profile/avatar', session, formData: new FormData(), currentSession });

  test('its answer is dropped, and a late 401 does not doubt the new session', async () => {
    answerAfterChange(401);
    await expect(http({ path: '/api/orders', session })).rejects.toMatchObject({ code: 'SESSION_CHANGED' });
    expect(rejected).not.toHaveBeenCalled();
  });

  test('an upload that the server took still counts for the same person', async () => {
    answerAfterChange(200);
    await expect(upload(() => ({ ...session, accessToken: 'new-token' }))).resolves.toEqual({});
    await expect(upload(() => ({ ...session, sessionId: 's2' }))).rejects.toMatchObject({ code: 'SESSION_CHANGED' });
    await expect(upload()).rejects.toMatchObject({ code: 'SESSION_CHANGED' });
    answerAfterChange(422);
    await expect(upload(() => session)).rejects.toMatchObject({ code: 'SESSION_CHANGED' });
  });
});

describe('a renewal and a command', () => {
  const placeOrder = () => http({ method: 'POST', path: '/api/orders', session });

  test('never cross: the command goes out afterwards, with the new token', async () => {
    let finish = () => {};
    const renewal = duringSessionRenewal(async () => {
      await new Promise<void>((resolve) => {
        finish = resolve;
      });
      advanceMobileSessionRevision();
      const renewed = { ...session, accessToken: 'new-token' };
      noteRenewedSession(renewed);
      return renewed;
    });
    const order = placeOrder();
    await http({ path: '/api/orders', session });
    expect(transport).toHaveBeenCalledTimes(1);

    finish();
    await renewal;
    await expect(order).resolves.toEqual({ ok: true });
    expect(sentHeaders(1).get('authorization')).toBe('Bearer new-token');
  });

  test('never cross: the renewal waits for a command under way', async () => {
    const steps: string[] = [];
    let answer = () => {};
    transport.mockImplementation(
      () =>
        new Promise((resolve) => {
          answer = () => {
            steps.push('answered');
            resolve(Response.json({ placed: true }));
          };
        }),
    );
    const order = placeOrder();
    const renewal = duringSessionRenewal(async () => {
      steps.push('renewed');
      advanceMobileSessionRevision();
      return session;
    });
    await new Promise((resolve) => setTimeout(resolve));
    answer();
    await expect(order).resolves.toEqual({ placed: true });
    await renewal;
    expect(steps).toEqual(['answered', 'renewed']);
  });

  test('a command is not carried out for somebody whose session could not be renewed', async () => {
    const renewal = duringSessionRenewal(async () => null);
    await expect(placeOrder()).rejects.toMatchObject({ code: 'SESSION_CHANGED' });
    await renewal;
    expect(transport).not.toHaveBeenCalled();
  });
});

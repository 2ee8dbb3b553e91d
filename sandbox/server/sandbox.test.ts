/** @jest-environment node */
import { PASSWORD } from '../accounts/accounts.ts';
import { planFault } from './faults.ts';
import { connectSandbox } from './inTests.ts';

const LOGIN = '/api/auth/login';
const REFRESH = '/api/auth/refresh';
const LOGOUT = '/api/auth/logout';
const PROFILE = '/api/profile';

function start() {
  const sandbox = connectSandbox();
  async function send(method: string, path: string, body?: object, headers: Record<string, string> = {}) {
    const answer = await fetch(`http://localhost${path}`, {
      method,
      headers: { 'content-type': 'application/json', ...headers },
      body: body && JSON.stringify(body),
    });
    const text = await answer.text();
    // An empty body stays an empty string, because `JSON.parse('')` would throw.
    return { status: answer.status, body: text && JSON.parse(text) };
  }
  // Without a `deviceId`, as the customer signs in below, the cookie is enough for later calls.
  // The driver names a device, gets tokens, and then has to show the access token outside
  // `/api/auth/`.
  const signIn = async (name: string, role: string, deviceId?: string) =>
    send('POST', LOGIN, { email: `${name}@devid.example`, password: PASSWORD, role, deviceId });
  return { ...sandbox, send, signIn };
}

test('a refresh token works on its own device, until the next one is used or the session ends', async () => {
  const { send, signIn } = start();
  const first = (await signIn('driver', 'DRIVER', 'phone')).body;
  const refresh = (refreshToken: string, deviceId = 'phone') => send('POST', REFRESH, { refreshToken, deviceId });

  expect(await refresh(first.refreshToken, 'another phone')).toMatchObject({ status: 401 });
  // The answer is ignored, as if it had been lost on the way. The same token therefore has to work
  // once more on the next line.
  await refresh(first.refreshToken);
  const second = (await refresh(first.refreshToken)).body;
  expect(second).toMatchObject({ success: true, authenticated: true, sessionId: first.sessionId });
  // Using the second token proves that it arrived, and this is what retires the first one.
  const third = (await refresh(second.refreshToken)).body;
  expect(await refresh(first.refreshToken)).toMatchObject({ status: 401 });
  // Without this switch the second token would still work here, as its successor, the third, has
  // not been used yet.
  await send('POST', '/__sandbox/sessions', { refreshTokensWorkOnce: true });
  expect(await refresh(second.refreshToken)).toMatchObject({ status: 401 });

  const authorization = `Bearer ${third.accessToken}`;
  expect(await send('PATCH', PROFILE, { phone: '1' }, { authorization })).toMatchObject({ status: 200 });
  expect(await send('POST', LOGOUT, { refreshToken: third.refreshToken })).toMatchObject({ status: 200 });
  // The logout named only the refresh token, yet the access token that worked two lines earlier
  // has to end with the session.
  expect(await send('PATCH', PROFILE, { phone: '2' }, { authorization })).toMatchObject({ status: 401 });
  expect(await refresh(third.refreshToken)).toMatchObject({ status: 401 });
  expect(await send('POST', LOGOUT, { refreshToken: third.refreshToken })).toMatchObject({ status: 401 });
});

test('an applicant is known by the cookie alone', async () => {
  const { send, signIn } = start();
  const { body } = await signIn('merchant-applicant', 'MERCHANT', 'phone');
  // No token is handed out although a device was named, so the refresh below sends no body and has
  // only the cookie to go by.
  expect(body.accessToken).toBeUndefined();
  expect(await send('POST', REFRESH)).toMatchObject({
    body: { success: true, payload: { applicationOnly: true, applicationStatus: 'PENDING' } },
  });
  await send('POST', LOGOUT);
  expect(await send('POST', REFRESH)).toMatchObject({ status: 401 });
});

// The password is the same in each row, so the role decides: the merchant gets in at SUPPORT but
// not at DRIVER.
test.each([
  ['tenant2', 'TENANT_ADMIN', 200],
  ['merchant', 'SUPPORT', 200],
  ['superadmin', 'SUPPORT', 401],
  ['merchant', 'DRIVER', 401],
  ['nobody', 'CUSTOMER', 401],
])('%s at the portal %s: %i', async (name, role, status) => {
  expect(await start().signIn(name, role, 'phone')).toMatchObject({ status });
});

test('a command has one effect per idempotency key, also when both copies arrive together', async () => {
  const { send, signIn, world } = start();
  await signIn('customer', 'CUSTOMER');
  const rename = (name: string, key: string) => send('PATCH', PROFILE, { name }, { 'idempotency-key': key });

  const [first, copy] = await Promise.all([rename('Layla', 'a'), rename('Layla', 'a')]);
  expect(copy).toEqual(first);
  await rename('Lulu', 'b');
  // The name is Lulu by now. The old key has to bring back the old answer without renaming again,
  // which the check of the account on the next line shows.
  expect(await rename('Layla', 'a')).toEqual(first);
  expect(world.accounts[0]?.name).toBe('Lulu');
  expect(await rename('Someone else', 'a')).toMatchObject({ status: 409 });

  // A refused command can be repeated with its key and is refused in the same way, not with the
  // 409 of a reused key.
  expect(await rename('', 'c')).toMatchObject({ status: 422 });
  expect(await rename('', 'c')).toMatchObject({ status: 422 });
});

test('planned faults hit the next matching requests and are then used up', async () => {
  const { send, signIn, world } = start();
  await signIn('customer', 'CUSTOMER');
  planFault(world, { path: PROFILE, kind: 'refuse', next: 2 });
  // Planned only after the sign-in, which is itself a POST below this path and would use the fault
  // up.
  planFault(world, { path: '/api/auth', method: 'post', kind: 'dropAnswer' });

  expect(await send('PATCH', PROFILE, {})).toMatchObject({ status: 503 });
  expect(await send('PATCH', PROFILE, {})).toMatchObject({ status: 503 });
  expect(await send('PATCH', PROFILE, {})).toMatchObject({ status: 200 });

  await expect(send('POST', LOGOUT)).rejects.toThrow(TypeError);
  // The session is gone although the caller got no answer: this fault strikes after the command
  // has been carried out.
  expect(world.sessions).toEqual([]);
  // The entry has no status, because the lost connection skips the step that would record it.
  expect(world.received.at(-1)).toEqual({ method: 'POST', path: LOGOUT });
});

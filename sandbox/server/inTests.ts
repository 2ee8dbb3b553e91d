import { PASSWORD } from '../accounts/accounts.ts';
import { createSandbox, type Sandbox } from './sandbox.ts';

/** Puts a new sandbox behind `fetch`, with a cookie jar as a phone has one, for the tests of this file. */
export function connectSandbox(): Sandbox {
  const sandbox = createSandbox();
  let cookie = '';
  globalThis.fetch = async (input, init) => {
    const request = new Request(input, init);
    if (cookie) request.headers.set('cookie', cookie);
    const response = await sandbox.app.fetch(request);
    const [changed] = response.headers.getSetCookie();
    if (changed) cookie = changed.includes('Max-Age=0') ? '' : (changed.split(';')[0] ?? '');
    return response;
  };
  return sandbox;
}

/** Tests read answers as they come: what is in them is what they test. */
export type Json = Awaited<ReturnType<Response['json']>>;
type Answer = { status: number; body: Json };

/** A person who has signed in, as a function that sends requests. */
export async function person({ app }: Sandbox, name: string, role: string) {
  const headers = { 'content-type': 'application/json' };
  const credentials = { email: `${name}@devid.example`, password: PASSWORD, role };
  const login = await app.request('/api/auth/login', { method: 'POST', headers, body: JSON.stringify(credentials) });
  // It outlives every jump of the clock.
  const cookie = login.headers.getSetCookie().join().split(';')[0] ?? '';
  return async (request: string, body?: object | FormData): Promise<Answer> => {
    const [method = '', path = ''] = request.split(' ');
    const answer = await app.request(path, {
      method,
      headers: { cookie, ...(body instanceof FormData ? {} : headers) },
      body: body instanceof FormData ? body : JSON.stringify(body),
    });
    return { status: answer.status, body: await answer.json() };
  };
}

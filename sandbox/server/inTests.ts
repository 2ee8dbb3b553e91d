import { PASSWORD } from '../accounts/accounts.ts';
import { inAnotherHand } from './anotherHand.ts';
import { type Fault, isHeldBack } from './faults.ts';
import { createSandbox, type Sandbox } from './sandbox.ts';
import type { World } from './world.ts';

let answering = 0;

/** Whether a request is being answered, apart from those that a test has slowed down. */
export const isAnswering = () => answering > 0;

/** Calls that have forgotten their session. A screen may hide such a failure, so the test fails by itself. */
const forgetful: string[] = [];
afterEach(() => expect(forgetful.splice(0)).toEqual([]));

/** Here, a refresh token or the credential of a tablet says who is calling. */
const OTHERWISE_KNOWN = /\/api\/(auth|merchant\/devices)\//;

/**
 * Lets `fetch` talk to a new sandbox, and keeps cookies as a phone does. The answers are written in the hardest way, so
 * that each test also shows that the app can read it; those that a test has planned stay as they are.
 */
export function connectSandbox(): Sandbox {
  const sandbox = createSandbox(inAnotherHand);
  let cookie = '';
  globalThis.fetch = async (input, init) => {
    const request = new Request(input, init);
    if (cookie) request.headers.set('cookie', cookie);
    const response = await answer(sandbox, request);
    const hasToken = sandbox.world.sessions.some((session) => session.refresh && cookie.endsWith(session.cookie));
    const isForgetful = response.status === 401 && hasToken && !request.headers.has('authorization');
    if (isForgetful && !OTHERWISE_KNOWN.test(request.url)) forgetful.push(`${request.method} ${request.url}`);
    const [changed] = response.headers.getSetCookie();
    if (changed) cookie = changed.includes('Max-Age=0') ? '' : (changed.split(';')[0] ?? '');
    const elsewhere = response.headers.get('location');
    if (elsewhere) return fetch(new URL(elsewhere, request.url));
    return Object.defineProperty(response, 'url', { value: request.url });
  };
  return sandbox;
}

async function answer({ app, world }: Sandbox, request: Request): Promise<Response> {
  if (isHeldBack(world, request)) return app.fetch(request);
  answering += 1;
  try {
    return await app.fetch(request);
  } finally {
    answering -= 1;
  }
}

/** Delays the answers to matching requests until the returned function is called. */
export function holdBack(world: World, path: string, method?: string): () => void {
  const { promise: until, resolve } = Promise.withResolvers<void>();
  const fault: Fault = { path, method, kind: 'slow', next: Number.POSITIVE_INFINITY, until };
  world.faults.push(fault);
  return () => {
    world.faults.splice(world.faults.indexOf(fault), 1);
    resolve();
  };
}

/** The body of an answer, of any type: the test checks what is in it. */
export type Json = Awaited<ReturnType<Response['json']>>;
type Answer = { status: number; body: Json };

/** Signs a user in, and gives a function that sends requests as this user, such as `send('GET /api/orders')`. */
export async function person({ app }: Sandbox, name: string, role: string) {
  const headers = { 'content-type': 'application/json' };
  const credentials = { email: `${name}@devid.example`, password: PASSWORD, role };
  const login = await app.request('/api/auth/login', { method: 'POST', headers, body: JSON.stringify(credentials) });
  // The cookie is used because access tokens expire when a test moves the clock.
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

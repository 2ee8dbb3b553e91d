import { PASSWORD } from '../accounts/accounts.ts';
import { type Fault, isHeldBack } from './faults.ts';
import { createSandbox, type Sandbox } from './sandbox.ts';
import type { World } from './world.ts';

let answering = 0;

/** Whether an answer is on its way that nobody has slowed down. */
export const isAnswering = () => answering > 0;

/** Puts a new sandbox behind `fetch`, with a cookie jar as a phone has one, for the tests of this file. */
export function connectSandbox(): Sandbox {
  const sandbox = createSandbox();
  let cookie = '';
  globalThis.fetch = async (input, init) => {
    const request = new Request(input, init);
    if (cookie) request.headers.set('cookie', cookie);
    const response = await answer(sandbox, request);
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

/** Lets such requests wait until the test calls the function that this gives back. */
export function holdBack(world: World, path: string, method?: string): () => void {
  const { promise: until, resolve } = Promise.withResolvers<void>();
  const fault: Fault = { path, method, kind: 'slow', next: Number.POSITIVE_INFINITY, until };
  world.faults.push(fault);
  return () => {
    world.faults.splice(world.faults.indexOf(fault), 1);
    resolve();
  };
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

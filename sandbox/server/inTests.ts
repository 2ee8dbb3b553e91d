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

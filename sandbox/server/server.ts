import { once } from 'node:events';
import type { AddressInfo } from 'node:net';
import { type ServerType, serve } from '@hono/node-server';
import { serveStatic } from '@hono/node-server/serve-static';
import { RESPONSE_ALREADY_SENT } from '@hono/node-server/utils/response';
import { Hono, type MiddlewareHandler } from 'hono';
import { compress } from 'hono/compress';
import { etag } from 'hono/etag';
import { ConnectionLost } from './faults.ts';
import { createSandbox, type Sandbox } from './sandbox.ts';

/**
 * How many times faster than in reality stores and drivers act in the demo, so that a user need not wait an hour for an
 * order.
 */
export const DEMO_PACE = 10;

type Options = {
  /** The port to use. If it is taken, the next free one is used. */
  port: number;
  /** Folder of the browser build. It is served at the same address as the API, so that cookies work. */
  webRoot?: string;
};

export type RunningSandbox = Sandbox & { port: number; url: string; close: () => void };

/**
 * Sent when a fault drops the connection. If the connection were only closed, a browser would send the request again by
 * itself, even if the server has carried it out. A text that is not HTTP counts as a lost connection, and is not
 * retried.
 */
const NO_ANSWER = 'connection lost\r\n\r\n';

export async function startSandbox({ port, webRoot }: Options): Promise<RunningSandbox> {
  const sandbox = createSandbox();
  const web = new Hono();
  if (webRoot) {
    web
      .use(nameRoleInTitle, serveStatic({ root: webRoot }))
      .get('*', serveStatic({ root: webRoot, path: 'index.html' }));
  }

  // Compresses answers and sends unchanged ones as 304, as real servers do.
  const api = new Hono().use(compress(), etag()).all('*', ({ req }) => sandbox.app.fetch(req.raw));
  api.onError((error) => {
    throw error;
  });

  const server = await listen(port, async (request, { outgoing }) => {
    const { pathname } = new URL(request.url);
    if (!/^\/(api|media|__sandbox)\//.test(pathname)) return web.fetch(request);
    try {
      return await api.fetch(request);
    } catch (error) {
      if (!(error instanceof ConnectionLost)) throw error;
      outgoing.socket?.end(NO_ANSWER);
      return RESPONSE_ALREADY_SENT;
    }
  });
  const taken = (server.address() as AddressInfo).port;
  return { ...sandbox, port: taken, url: `http://localhost:${taken}`, close: () => void server.close() };
}

/** At an address like `customer.localhost`, the title of the browser's tab begins with the role. */
const nameRoleInTitle: MiddlewareHandler = async (c, next) => {
  await next();
  const [, first, rest] = /^(\w)(\w*)\.localhost$/.exec(new URL(c.req.url).hostname) ?? [];
  if (!first || !c.res.headers.get('content-type')?.startsWith('text/html')) return;
  const page = await c.res.text();
  c.res.headers.delete('content-length');
  c.res = new Response(page.replace('<title>', `<title>${first.toUpperCase()}${rest} · `), c.res);
};

async function listen(port: number, answer: Parameters<typeof serve>[0]['fetch']): Promise<ServerType> {
  const server = serve({ port, hostname: '127.0.0.1', fetch: answer });
  try {
    await once(server, 'listening');
    return server;
  } catch (error) {
    // Windows answers EACCES for ports that it keeps for itself.
    const isTaken = error instanceof Error && 'code' in error && /^(EADDRINUSE|EACCES)$/.test(String(error.code));
    if (isTaken) return listen(port + 1, answer);
    throw error;
  }
}

import { once } from 'node:events';
import type { AddressInfo } from 'node:net';
import { type ServerType, serve } from '@hono/node-server';
import { serveStatic } from '@hono/node-server/serve-static';
import { RESPONSE_ALREADY_SENT } from '@hono/node-server/utils/response';
import { Hono } from 'hono';
import { compress } from 'hono/compress';
import { etag } from 'hono/etag';
import { ConnectionLost } from './faults.ts';
import { createSandbox, type Sandbox } from './sandbox.ts';

/** For somebody who tries the app: nobody wants to wait most of an hour for a dinner that cannot be eaten. */
export const DEMO_PACE = 10;

type Options = {
  /** Taken when it is free; otherwise the next free one. */
  port: number;
  /** The browser build, served at the same address so that cookies work and no other origin is involved. */
  webRoot?: string;
};

export type RunningSandbox = Sandbox & { port: number; url: string; close: () => void };

/**
 * A browser quietly sends a request again when its connection just closes, also one that the server has carried out.
 * An answer that is no HTTP counts as a lost connection, and every client leaves it at that.
 */
const NO_ANSWER = 'connection lost\r\n\r\n';

export async function startSandbox({ port, webRoot }: Options): Promise<RunningSandbox> {
  const sandbox = createSandbox();
  const web = new Hono();
  if (webRoot) web.use(serveStatic({ root: webRoot })).get('*', serveStatic({ root: webRoot, path: 'index.html' }));

  // As servers do: what has not changed costs a few bytes.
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

async function listen(port: number, answer: Parameters<typeof serve>[0]['fetch']): Promise<ServerType> {
  const server = serve({ port, hostname: '127.0.0.1', fetch: answer });
  try {
    await once(server, 'listening');
    return server;
  } catch (error) {
    if (error instanceof Error && 'code' in error && error.code === 'EADDRINUSE') return listen(port + 1, answer);
    throw error;
  }
}

import { setTimeout as wait } from 'node:timers/promises';
import type { MiddlewareHandler } from 'hono';
import { z } from 'zod';
import type { SandboxEnv } from './requests.ts';
import type { World } from './world.ts';

export const faultSchema = z.object({
  /** Affects this path and everything below it. Without a path, every request of the API. */
  path: z.string().optional(),
  method: z.string().optional(),
  /** Number of requests that fail. */
  next: z.int().positive().default(1),
  kind: z.enum([
    'slow', // answered after delayMs
    'refuse', // answered with the status, and with the body or without a reason; a status of 200 makes a wrong answer
    'html', // answered with a page, as a broken gateway does
    'drop', // the connection is lost before the server has done anything
    'dropAnswer', // the server has done what was asked, but its answer is lost
  ]),
  status: z.int().min(200).max(599).optional(),
  body: z.unknown().optional(),
  delayMs: z.int().nonnegative().optional(),
  /** Delays the answer until this promise resolves, in place of `delayMs`. */
  until: z.custom<Promise<void>>().optional(),
});

export type Fault = z.infer<typeof faultSchema>;

/** Makes the next matching requests fail. Planned faults apply in the order in which they were added. */
export function planFault(world: World, fault: z.input<typeof faultSchema>): void {
  world.faults.push(faultSchema.parse(fault));
}

/**
 * The connection is lost. In a test, `fetch` rejects with this error; over a port, the server closes the connection.
 */
export class ConnectionLost extends TypeError {
  constructor() {
    super('Network request failed');
  }
}

export const applyFaults: MiddlewareHandler<SandboxEnv> = async (c, next) => {
  const { faults } = c.var.world;
  const fault = faults.find((planned) => matches(planned, c.req.method, c.req.path));
  if (!fault) return next();

  fault.next -= 1;
  if (fault.next === 0) faults.splice(faults.indexOf(fault), 1);
  const delayMs = fault.delayMs ?? (fault.kind === 'slow' ? 3000 : 0);
  // Without a delay, nothing waits: even the shortest timer takes real time, in which the clock of a test may run on.
  if (fault.until) await fault.until;
  else if (delayMs > 0) await wait(delayMs);

  switch (fault.kind) {
    case 'slow':
      return next();
    case 'refuse': {
      const { status = 503, body = { code: 'UNAVAILABLE' } } = fault;
      return status === 204 ? new Response(null, { status }) : Response.json(body, { status });
    }
    case 'html':
      return new Response('<!doctype html><title>Bad gateway</title><h1>Bad gateway</h1>', {
        status: fault.status ?? 502,
        headers: { 'content-type': 'text/html' },
      });
    case 'dropAnswer':
      await next();
      throw new ConnectionLost();
    case 'drop':
      throw new ConnectionLost();
  }
};

/** Whether the next such request will be slow because a test has planned it. */
export function isHeldBack({ faults }: World, { method, url }: Request): boolean {
  return faults.find((planned) => matches(planned, method, new URL(url).pathname))?.kind === 'slow';
}

function matches(fault: Fault, method: string, path: string): boolean {
  const samePath = !fault.path || path === fault.path || path.startsWith(`${fault.path}/`);
  return samePath && (!fault.method || fault.method.toUpperCase() === method);
}

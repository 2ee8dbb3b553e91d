import type { MiddlewareHandler } from 'hono';
import { findSession, refuse, type SandboxEnv } from './requests.ts';

/**
 * Gives a command that arrives again under the same idempotency key its first answer, and does not carry it out again.
 */
export const answerOncePerKey: MiddlewareHandler<SandboxEnv> = async (c, next) => {
  // The checkout handles its keys itself: a repeated request gets the current state of the payment.
  if (c.req.method === 'GET' || c.req.path.startsWith('/api/customer/checkout/')) return next();
  const body = c.req.header('content-type')?.includes('json') ? await c.req.text() : '';
  const key = c.req.header('idempotency-key') ?? c.req.header('x-idempotency-key') ?? keyInBody(body);
  if (!key) return next();

  const { answers } = c.var.world;
  const command = [findSession(c)?.accountId, c.req.method, c.req.path, key].join(' ');
  const earlier = answers.get(command);
  if (earlier) {
    if (earlier.body !== body) refuse(409, 'This key belongs to another command.', 'IDEMPOTENCY_KEY_REUSED');
    return (await earlier.answer).clone();
  }

  const { promise, resolve } = Promise.withResolvers<Response>();
  answers.set(command, { body, answer: promise });
  await next();
  resolve(c.res.clone());
  // A refused command has changed nothing, so it may be sent again under the same key.
  if (!c.res.ok) answers.delete(command);
};

function keyInBody(body: string): string | undefined {
  return /"idempotencyKey"\s*:\s*"([^"]+)"/.exec(body)?.[1];
}

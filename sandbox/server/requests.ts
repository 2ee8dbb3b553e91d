import type { Context } from 'hono';
import { getCookie } from 'hono/cookie';
import { HTTPException } from 'hono/http-exception';
import type { ZodType } from 'zod';
import type { Account } from '../accounts/accounts.ts';
import type { Session, World } from './world.ts';

/** What every family of requests shares: the world, who is asking, reading a body, refusing. */
export type SandboxEnv = { Variables: { world: World } };

export const SESSION_COOKIE = 'session';

const refusals = {
  /** Only for a session that has ended: the app then renews it and loads every screen again. */
  401: 'UNAUTHORIZED',
  /** A missing right, or a record of somebody else. */
  403: 'FORBIDDEN',
  404: 'NOT_FOUND',
  /** The record has changed since the person last saw it. */
  409: 'CONFLICT',
  413: 'FILE_TOO_LARGE',
  415: 'FILE_TYPE_UNSUPPORTED',
  422: 'VALIDATION',
} as const;

export function refuse(status: keyof typeof refusals, error: string, code: string = refusals[status]): never {
  throw new HTTPException(status, { res: Response.json({ code, error }, { status }) });
}

export function findSession(c: Context<SandboxEnv>): Session | undefined {
  const { sessions } = c.var.world;
  const bearer = c.req.header('authorization')?.replace(/^Bearer /, '');
  if (bearer) return sessions.find((session) => (session.accessTokens.get(bearer) ?? 0) > Date.now());
  const cookie = getCookie(c, SESSION_COOKIE);
  return sessions.find((session) => session.cookie === cookie);
}

/** The signed-in person who sent the request. */
export function caller(c: Context<SandboxEnv>): { session: Session; account: Account } {
  const session = findSession(c) ?? refuse(401, 'The session has ended.');
  return { session, account: accountOf(c.var.world, session) };
}

export function accountOf(world: World, session: Session): Account {
  return world.accounts.find(({ id }) => id === session.accountId) ?? refuse(401, 'The account no longer exists.');
}

export async function readBody<Body>(c: Context<SandboxEnv>, schema: ZodType<Body>): Promise<Body> {
  const text = await c.req.text();
  const result = schema.safeParse(text === '' ? undefined : parseJson(text));
  return result.success ? result.data : refuse(422, result.error.issues.map((issue) => issue.message).join(' '));
}

function parseJson(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return refuse(422, 'The body is no JSON.');
  }
}

/*
 * Signs accounts in and out, renews their tokens and lets them read and change their own profile.
 * Login creates a session in world.sessions that is reachable by its cookie and, for clients with
 * a device id, by tokens from issueTokens. Refresh and logout find the session by refresh token
 * or, without one, through the caller. Answers about an account pass through identity, which takes
 * the password out.
 */
import { type Context, Hono } from 'hono';
import { deleteCookie, setCookie } from 'hono/cookie';
import { z } from 'zod';
import { timeText } from '../server/clock.ts';
import { accountOf, caller, readBody, refuse, type SandboxEnv, SESSION_COOKIE } from '../server/requests.ts';
import type { Session, World } from '../server/world.ts';
import { type Account, PASSWORD } from './accounts.ts';
import { applicationOf } from './applications.ts';

/**
 * Both lifetimes are in milliseconds: 900,000 for 15 minutes and 2,592,000,000 for 30 days.
 */
const ACCESS_TOKEN_LIFETIME = 15 * 60_000;
const REFRESH_TOKEN_LIFETIME = 30 * 24 * 60 * 60_000;

const loginBody = z.object({
  email: z.string(),
  password: z.string(),
  role: z.string(),
  locale: z.enum(['ar', 'en']).optional(),
  deviceId: z.string().min(1).optional(),
});
const refreshBody = z.object({ refreshToken: z.string(), deviceId: z.string() }).optional();
const logoutBody = z.object({ refreshToken: z.string().optional() }).optional();
const profileBody = z
  .strictObject({
    name: z.string().min(1),
    email: z.email(),
    phone: z.string(),
    avatarUrl: z.string(),
    locale: z.enum(['ar', 'en']),
  })
  .partial();

export const auth = new Hono<SandboxEnv>()
  .post('/api/auth/login', async (c) => {
    const body = await readBody(c, loginBody);
    const { world } = c.var;
    // Only the typed email is lowered, so the stored one has to be in lower case to be found.
    const account = world.accounts.find(({ email }) => email === body.email.toLowerCase());
    if (!account || body.password !== (account.password ?? PASSWORD) || !opensPortal(account, body.role)) {
      // One answer covers all three causes, so the client does not learn which of them was wrong.
      return refuse(401, 'The email, the password or the portal is wrong.', 'INVALID_CREDENTIALS');
    }
    if (body.locale) account.locale = body.locale;

    const session: Session = {
      id: crypto.randomUUID(),
      accountId: account.id,
      cookie: randomToken(),
      accessTokens: new Map(),
    };
    world.sessions.push(session);
    setCookie(c, SESSION_COOKIE, session.cookie, { httpOnly: true, sameSite: 'Lax', path: '/' });
    // Applicants, and clients that send no device id, get no tokens but only the session cookie.
    const tokens = body.deviceId && !account.isApplicant ? issueTokens(session, body.deviceId, world.clock.now()) : {};
    return c.json({ user: identity(account, world), ...tokens });
  })

  .post('/api/auth/refresh', async (c) => {
    const body = await readBody(c, refreshBody);
    // Without a body nothing is renewed: the answer just describes the session of the caller.
    if (!body) return c.json({ success: true, payload: identityOf(caller(c).session, c.var.world) });

    const session = findByRefreshToken(c.var.world, body.refreshToken);
    // A refresh token is bound to the device id given at login, and another id is refused even
    // with the right token.
    if (!session || session.refresh?.deviceId !== body.deviceId) return refuse(401, 'The refresh token is not valid.');
    const payload = identityOf(session, c.var.world);
    const tokens = issueTokens(session, body.deviceId, c.var.world.clock.now(), body.refreshToken);
    return c.json({ success: true, authenticated: true, payload, ...tokens });
  })

  .post('/api/auth/logout', async (c) => {
    const body = await readBody(c, logoutBody);
    // A client with a refresh token can log out by that alone; caller is asked only when none was
    // sent.
    const session = body?.refreshToken ? findByRefreshToken(c.var.world, body.refreshToken) : caller(c).session;
    if (!session) return refuse(401, 'The session has already ended.');
    endSession(c, session);
    return c.json({ success: true });
  })

  .get('/api/auth/whoami', (c) => {
    const { session } = caller(c);
    // Math.max of no values is -Infinity, so a session without access tokens reports null instead
    // of a broken date.
    const expiry = Math.max(...session.accessTokens.values());
    const tokens = { sessionId: session.id, accessTokenExpiresAt: Number.isFinite(expiry) ? timeText(expiry) : null };
    return c.json({ ok: true, authenticated: true, session: { ...identityOf(session, c.var.world), ...tokens } });
  })

  .post('/__sandbox/sessions', async (c) => {
    // Switches, for the whole world, whether a used refresh token is refused at once.
    Object.assign(c.var.world, await readBody(c, z.object({ refreshTokensWorkOnce: z.boolean() })));
    return c.body(null, 204);
  })

  .patch('/api/profile', async (c) => {
    const { account } = caller(c);
    Object.assign(account, await readBody(c, profileBody));
    return c.json({ user: identity(account, c.var.world) });
  });

/** A portal admits the accounts of its own role; the support portal admits everybody but the platform's administrators. */
function opensPortal(account: Account, portal: string): boolean {
  if (portal === 'SUPPORT') return account.role !== 'SUPERADMIN';
  // The prefix admits every operator role, not just the administrator whose name the portal bears.
  if (portal === 'TENANT_ADMIN') return account.role.startsWith('TENANT_');
  return account.role === portal;
}

function identity({ isApplicant = false, password: _, ...account }: Account, world: World) {
  const application = isApplicant ? applicationOf(world, account.id) : undefined;
  return {
    ...account,
    userId: account.id,
    applicationOnly: isApplicant,
    applicationId: application?.id ?? null,
    applicationStatus: application?.status ?? null,
  };
}

/** The signed-in account. A store that works for several operators has the one that was chosen in this session. */
function identityOf(session: Session, world: World) {
  const account = accountOf(world, session);
  return identity({ ...account, tenantId: session.tenantId ?? account.tenantId }, world);
}

/**
 * Replaces the refresh token with each use. The used token stays valid until the new one is used, because the answer
 * with the new one may have been lost.
 */
function issueTokens(session: Session, deviceId: string, now: number, used: string | null = null) {
  const accessToken = randomToken();
  const accessTokenExpiresAt = now + ACCESS_TOKEN_LIFETIME;
  // Earlier access tokens stay in the map, so a renewal does not cut off requests that still carry
  // one. The refresh token, in contrast, is held in a single slot and overwritten.
  session.accessTokens.set(accessToken, accessTokenExpiresAt);
  session.refresh = { token: randomToken(), used, deviceId, expiresAt: now + REFRESH_TOKEN_LIFETIME };
  return {
    accessToken,
    accessTokenExpiresAt: new Date(accessTokenExpiresAt).toISOString(),
    sessionId: session.id,
    refreshToken: session.refresh.token,
    refreshTokenExpiresAt: new Date(session.refresh.expiresAt).toISOString(),
  };
}

function findByRefreshToken({ sessions, refreshTokensWorkOnce, clock }: World, token: string): Session | undefined {
  // When A has been exchanged for B, the session holds B as token and A as used, and both are
  // accepted. Using B stores C with B as used, and A is dead. With refreshTokensWorkOnce, A fails
  // as soon as B exists. A token also fails at the very moment of its expiry.
  return sessions.find(({ refresh }) => {
    if (!refresh || refresh.expiresAt <= clock.now()) return false;
    return refresh.token === token || (refresh.used === token && !refreshTokensWorkOnce);
  });
}

function endSession(c: Context<SandboxEnv>, session: Session): void {
  c.var.world.sessions = c.var.world.sessions.filter((other) => other !== session);
  // The path has to equal the one set at login, or the browser keeps the cookie.
  deleteCookie(c, SESSION_COOKIE, { path: '/' });
}

function randomToken(): string {
  // 32 random bytes give 43 characters that need no escaping in a URL or cookie.
  return Buffer.from(crypto.getRandomValues(new Uint8Array(32))).toString('base64url');
}

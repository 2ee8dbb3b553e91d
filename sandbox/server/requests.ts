import type { Context } from 'hono';
import { getCookie } from 'hono/cookie';
import { HTTPException } from 'hono/http-exception';
import type { ZodType } from 'zod';
import type { Account } from '../accounts/accounts.ts';
import type { Session, World } from './world.ts';

/** The context that every request handler gets. */
export type SandboxEnv = { Variables: { world: World } };

export const SESSION_COOKIE = 'session';

/** The codes of every error that this server answers, by status. The first code of a status is its default. */
const refusals = {
  400: ['CHECKOUT_REQUEST_INVALID', 'INVALID_QUERY'],
  /** Only for a session that has ended: the app then renews the session and reads every screen again. */
  401: ['UNAUTHORIZED', 'INVALID_CREDENTIALS'],
  /** The user lacks a right, or the record belongs to another user. */
  403: [
    'FORBIDDEN',
    'ACCOUNT_INACTIVE',
    'ASSIGNED_ORDER_NOT_FOUND',
    'MUTATION_ORIGIN_REJECTED',
    'COD_RECEIVER_NOT_AUTHORIZED_FOR_CASH_POINT',
  ],
  404: ['NOT_FOUND', 'DEVICE_TOKEN_NOT_FOUND'],
  /** The record has changed since the user last saw it, or its state does not allow the command. */
  409: [
    'CONFLICT',
    'APPLICATION_NOT_A_DRAFT',
    'AREA_CONCURRENT_UPDATE_RETRY',
    'ASSIGNED_ZONE_CITY_CHANGE_REQUIRES_REVIEW',
    'CART_CONFLICT',
    'CATALOG_CONFLICT',
    'COD_CASH_POINT_CAPACITY_EXCEEDED',
    'COD_CASH_POINT_CLOSED',
    'COD_DRIVER_ALREADY_HAS_OPEN_BATCH',
    'COD_REMITTANCE_NOTHING_DUE',
    'COD_REMITTANCE_ORDER_NOT_ELIGIBLE',
    'COD_REMITTANCE_RECEIVER_CONFIRM_NOT_ALLOWED',
    'DELIVERY_QUOTE_CHANGED',
    'DELIVERY_QUOTE_EXPIRED',
    'DELIVERY_QUOTE_INVALID',
    'DELIVERY_QUOTE_REQUIRED',
    'DEVICE_TOKEN_OWNERSHIP_CONFLICT',
    'DIRECT_REQUEST_CONFLICT',
    'DRIVER_ASSIGNMENT_CONFLICT',
    'DRIVER_OFFLINE',
    'DUPLICATE_AREA_IN_PARENT',
    'EMAIL_TAKEN',
    'IDEMPOTENCY_KEY_REUSED',
    'LIVE_LOCATION_NOT_ACTIVE',
    'MERCHANT_PROMOTION_CONFLICT',
    'MISSION_UNAVAILABLE',
    'OFFER_VERSION_CONFLICT',
    'ORDER_GROUP_NOT_WAITING',
    'ORDER_GROUP_REVISION_CONFLICT',
    'ORDER_NOT_MODIFIABLE',
    'ORDER_REVISION_CONFLICT',
    'ORDER_STATUS_CONFLICT',
    'PAYMENT_STATUS_CONFLICT',
    'PROFILE_GEOGRAPHY_CONFLICT',
    'RESTORE_PARENT_FIRST',
    'REVIEW_EXISTS',
    'REVIEW_NOT_ELIGIBLE',
    'SETTLEMENT_NOT_PREPARED',
    'STATEMENT_STATUS_CONFLICT',
    'STALE_LOCATION_UPDATE',
  ],
  413: ['FILE_TOO_LARGE'],
  415: ['FILE_TYPE_UNSUPPORTED'],
  422: [
    'VALIDATION',
    'COD_CASH_POINT_CASHIER_SCOPE_INVALID',
    'COD_DIRECT_DEPOSIT_REFERENCE_REQUIRED',
    'COD_REMITTANCE_HANDOVER_AUTH_INVALID',
    'ACCOUNT_ALREADY_EXISTS',
    'CITY_OUTSIDE_TENANT_SCOPE',
    'CHOICES_INVALID',
    'DOCUMENTS_REQUIRED',
    'INVALID_PASSWORD',
    'NO_SERVICE_AREA',
    'PASSWORD_MISMATCH',
    'PLACE_OUTSIDE_CITY_CONTEXT',
    'PLACE_OUTSIDE_GOVERNORATE',
    'PRODUCT_UNAVAILABLE',
    'STORE_CLOSED',
    'UNKNOWN_CHOICE',
    'UNKNOWN_CITY',
    'VARIANT_REQUIRED',
  ],
  /** The request came too soon after the previous one. */
  429: ['LOCATION_RATE_LIMITED'],
} as const;
type Refusals = typeof refusals;

export function refuse<Status extends keyof Refusals>(
  status: Status,
  error: string,
  code: Refusals[Status][number] = refusals[status][0],
): never {
  throw new HTTPException(status, { res: Response.json({ code, error }, { status }) });
}

export function findSession(c: Context<SandboxEnv>): Session | undefined {
  const { sessions, clock } = c.var.world;
  const bearer = c.req.header('authorization')?.replace(/^Bearer /, '');
  if (bearer) return sessions.find((session) => (session.accessTokens.get(bearer) ?? 0) > clock.now());
  const cookie = getCookie(c, SESSION_COOKIE);
  const session = sessions.find((one) => one.cookie === cookie);
  // Whoever has a token has to show it: otherwise a call that forgets its session would be answered all the same.
  return session?.refresh && !c.req.path.startsWith('/api/auth/') ? undefined : session;
}

/** The session and account of the signed-in user who sent the request. */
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

import { ApiError } from '../apiError';
import { asRecord, asString, encodeBase64Utf8, isRecord, type JsonRecord } from '../coercion';
import type { Language } from '../market';

export const MOBILE_ROLES = ['customer', 'merchant', 'driver', 'tenant', 'support', 'superadmin'] as const;
export type MobileRole = (typeof MOBILE_ROLES)[number];

export type AccountStatus = 'ACTIVE' | 'PENDING' | 'REJECTED' | 'SUSPENDED';

const APPROVAL_STATUSES = ['PENDING', 'APPROVED', 'REJECTED'] as const;
type ApprovalStatus = (typeof APPROVAL_STATUSES)[number];

const APPLICATION_STATUSES = ['DRAFT', 'PENDING', 'APPROVED', 'REJECTED'] as const;
type ApplicationStatus = (typeof APPLICATION_STATUSES)[number];

/**
 * The signed-in user. With an access token, requests carry that token; without one, `kxSession` is set and the server
 * recognises the session by its cookie.
 */
export type MobileSession = {
  id: string;
  authUserId: string;
  customerId?: string;
  driverId?: string;
  backendRole: string;
  kxSession?: string;
  accessToken?: string;
  accessTokenExpiresAt?: string;
  sessionId?: string;
  email: string;
  name: string;
  phone?: string;
  role: MobileRole;
  accountStatus: AccountStatus;
  isActive: boolean;
  approvalStatus: ApprovalStatus | null;
  /** Whether the account is only an application that is under review or was rejected. */
  applicationOnly: boolean;
  applicationId: string | null;
  applicationStatus: ApplicationStatus | null;
  tenantId?: string;
  zoneId?: string;
  storeId?: string;
  avatarUrl?: string;
  locale: Language;
};

/**
 * The refresh token and what belongs to it. It is kept in secure storage, and sent only to the server's session
 * requests.
 */
export type MobileSessionCredentials = {
  sessionId: string;
  refreshToken: string;
  refreshTokenExpiresAt: string;
  deviceId: string;
};

type SessionTokens = Pick<MobileSession, 'accessToken' | 'accessTokenExpiresAt' | 'sessionId'>;

const rolesByServerRole = new Map<string, MobileRole>([
  ['TENANT_ADMIN', 'tenant'],
  ['TENANT_MANAGER', 'tenant'],
  ['TENANT_DISPATCHER', 'tenant'],
  ['TENANT_FINANCE', 'tenant'],
  ['CUSTOMER', 'customer'],
  ['MERCHANT', 'merchant'],
  ['DRIVER', 'driver'],
  ['SUPPORT', 'support'],
  ['SUPERADMIN', 'superadmin'],
  ['SUPER_ADMIN', 'superadmin'],
]);

const APPLICANT_SERVER_ROLES = ['TENANT_ADMIN', 'MERCHANT', 'DRIVER'];

const unverifiedStatus = () => new ApiError('The server session status could not be verified.', 'UNKNOWN');

function normalizeRole(serverRole: unknown): MobileRole {
  const role = rolesByServerRole.get(text(serverRole).toUpperCase());
  if (!role) throw new ApiError('This account role is not supported by Mobile.', 'FORBIDDEN', 403);
  return role;
}

/** The part of an answer that describes the user: its `session`, else its `user`, else the answer itself. */
export function extractAuthPayload(response: unknown): JsonRecord {
  const answer = asRecord(response);
  const namesSomebody = (value: unknown): value is JsonRecord =>
    isRecord(value) && Boolean(value.id || value.userId || value.role);
  return [answer.session, answer.user].find(namesSomebody) ?? answer;
}

/**
 * Builds the session from an answer of the server. Throws when any part of the account's status is missing or unknown.
 */
export function mapWhoAmI(response: unknown, previous?: MobileSession | null): MobileSession {
  const identity = extractAuthPayload(response);
  const role = normalizeRole(identity.role);
  const backendRole = text(identity.role).toUpperCase();
  const authUserId = text(identity.userId) || text(identity.id);
  const customerId = optional(text(identity.customerId));
  const status = readStatus(identity, authUserId, backendRole);
  const samePerson = previous && (previous.authUserId || previous.id) === authUserId && previous.role === role;
  const tokens: SessionTokens = status.applicationOnly
    ? {}
    : readTokens(asRecord(response), samePerson ? previous : undefined);
  const email = asString(identity.email);

  return {
    id: (role === 'customer' && customerId) || authUserId,
    authUserId,
    customerId,
    driverId: optional(text(identity.driverId)),
    backendRole,
    kxSession: tokens.accessToken ? undefined : createKxSession(identity),
    ...tokens,
    email,
    name: asString(identity.name) || asString(identity.fullName) || email,
    phone: typeof identity.phone === 'string' ? identity.phone : undefined,
    role,
    ...status,
    tenantId: optional(text(identity.tenantId)),
    zoneId: optional(text(identity.zoneId)),
    storeId: optional(text(identity.merchantId) || text(identity.storeId)),
    avatarUrl: optional(asString(identity.avatarUrl)),
    locale: readLocale(identity.locale, previous),
  };
}

function readStatus(identity: JsonRecord, authUserId: string, backendRole: string) {
  const { isActive } = identity;
  const approvalStatus = identity.approvalStatus ?? null;
  const applicationStatus = identity.applicationStatus ?? null;
  const applicationOnly = identity.applicationOnly === true;
  const applicationId = typeof identity.applicationId === 'string' ? identity.applicationId : null;

  const verified =
    authUserId !== '' &&
    typeof (identity.applicationOnly ?? false) === 'boolean' &&
    (!applicationOnly || (Boolean(applicationId) && APPLICANT_SERVER_ROLES.includes(backendRole)));
  if (
    !verified ||
    typeof isActive !== 'boolean' ||
    !isOneOf(approvalStatus, APPROVAL_STATUSES) ||
    !isOneOf(applicationStatus, APPLICATION_STATUSES)
  ) {
    throw unverifiedStatus();
  }
  const status = { isActive, approvalStatus, applicationOnly, applicationId, applicationStatus };
  return { ...status, accountStatus: deriveAccountStatus(status) };
}

function deriveAccountStatus(
  status: Pick<MobileSession, 'isActive' | 'approvalStatus' | 'applicationOnly' | 'applicationStatus'>,
): AccountStatus {
  const { approvalStatus } = status;
  if (status.applicationOnly) {
    return status.applicationStatus === 'REJECTED' || approvalStatus === 'REJECTED' ? 'REJECTED' : 'PENDING';
  }
  if (approvalStatus === 'REJECTED' || approvalStatus === 'PENDING') return approvalStatus;
  if (!status.isActive) return 'SUSPENDED';
  if (approvalStatus === null) throw unverifiedStatus();
  return 'ACTIVE';
}

/**
 * Reads the tokens, which stand at the top level of an answer. An answer without `accessToken` leaves the previous
 * token in force.
 */
function readTokens(answer: JsonRecord, previous: MobileSession | undefined): SessionTokens {
  const renewable = previous?.sessionId && previous.accessTokenExpiresAt ? previous.accessToken : undefined;
  const accessToken = 'accessToken' in answer ? optional(text(answer.accessToken)) : renewable;
  const sessionId = optional(text(answer.sessionId)) ?? previous?.sessionId;
  const accessTokenExpiresAt = optional(text(answer.accessTokenExpiresAt)) ?? previous?.accessTokenExpiresAt;
  if (accessToken && !(sessionId && isDate(accessTokenExpiresAt))) {
    throw new ApiError('The native session credentials could not be verified.', 'UNKNOWN');
  }
  return { accessToken, accessTokenExpiresAt, sessionId };
}

function readLocale(locale: unknown, previous: MobileSession | null | undefined): Language {
  if (locale === 'ar' || locale === 'en') return locale;
  return previous?.locale === 'en' ? 'en' : 'ar';
}

/** Text that tells two cookie sessions apart, because they have no token to compare. It is never sent. */
function createKxSession(identity: JsonRecord): string | undefined {
  const orNull = (value: unknown) => asString(value) || null;
  const id = asString(identity.id) || asString(identity.userId);
  const userId = asString(identity.userId) || asString(identity.id);
  const role = asString(identity.role).toUpperCase();
  if (!id || !role || !userId) return undefined;
  return encodeBase64Utf8(
    JSON.stringify({
      id,
      role,
      userId,
      customerId: orNull(identity.customerId),
      email: orNull(identity.email),
      name: orNull(identity.name) ?? orNull(identity.fullName) ?? orNull(identity.email),
      avatarUrl: asString(identity.avatarUrl),
      tenantId: orNull(identity.tenantId),
      merchantId: orNull(identity.merchantId) ?? orNull(identity.storeId),
      driverId: orNull(identity.driverId),
      approvalStatus: identity.approvalStatus ?? null,
      isActive: identity.isActive === true,
      applicationOnly: identity.applicationOnly === true,
      applicationId: identity.applicationId ?? null,
      applicationStatus: identity.applicationStatus ?? null,
    }),
  );
}

export function mobileCredentialsFrom(response: unknown, deviceId: string): MobileSessionCredentials {
  const answer = asRecord(response);
  const sessionId = text(answer.sessionId);
  const refreshToken = text(answer.refreshToken);
  const refreshTokenExpiresAt = text(answer.refreshTokenExpiresAt);
  if (!sessionId || !refreshToken || !isDate(refreshTokenExpiresAt)) {
    throw new ApiError('The native refresh credentials could not be verified.', 'UNKNOWN');
  }
  return { sessionId, refreshToken, refreshTokenExpiresAt, deviceId };
}

// A Map, because the portal comes from a link: on a plain object, a made-up name such as "constructor" would find
// something.
const serverRolesByPortal = new Map([
  ['tenant', 'TENANT_ADMIN'],
  ['merchant', 'MERCHANT'],
  ['driver', 'DRIVER'],
  ['support', 'SUPPORT'],
  ['superadmin', 'SUPERADMIN'],
]);

export function backendRoleForLogin(portal: string): string {
  return serverRolesByPortal.get(portal) ?? 'CUSTOMER';
}

/**
 * Whether the user has to sign in again with their password. An applicant's session has no token, and does not get one
 * when the application is approved, but the workspaces need one.
 */
export function needsPassword({ accountStatus, kxSession, accessToken }: MobileSession): boolean {
  return accountStatus === 'ACTIVE' && Boolean(kxSession) && !accessToken;
}

/**
 * Whether an account may sign in through a portal. Every role except superadmin may also use the support portal, and
 * then sees the support screen of its own workspace.
 */
export function acceptsLoginRole(portal: string, accountRole: MobileRole): boolean {
  return portal === accountRole || (portal === 'support' && accountRole !== 'superadmin');
}

const supportScreens = {
  customer: '/(customer)/customer-support',
  merchant: '/(merchant)/merchant-support',
  driver: '/(driver)/driver-support',
  tenant: '/(tenant)/tenant-support',
  support: '/support/tickets',
  superadmin: '/',
} as const satisfies Record<MobileRole, string>;

/** The screen that opens after a sign-in through the support portal. */
export function supportLoginDestination(session: MobileSession) {
  if (session.applicationOnly || session.accountStatus !== 'ACTIVE') return '/(auth)/pending';
  return supportScreens[session.role];
}

function text(value: unknown): string {
  return asString(value).trim();
}

function optional(value: string): string | undefined {
  return value === '' ? undefined : value;
}

function isOneOf<Value extends string>(value: unknown, allowed: readonly Value[]): value is Value | null {
  return value === null || allowed.some((item) => item === value);
}

export function isDate(value: string | undefined): boolean {
  return value !== undefined && !Number.isNaN(Date.parse(value));
}

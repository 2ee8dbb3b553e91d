import type { SessionVerification } from '@/core/auth/authState';
import { MOBILE_ROLES, type MobileRole, type MobileSession, needsPassword } from '@/core/session/record';
import { copyByLanguage } from '@/ui/language/copyTable';

/**
 * What the current session may do on the current route: see it ("allow"), wait ("checking"), confirm itself first
 * ("recover"), or go elsewhere: to the applicant's screen ("pending"), to the sign-in ("password"), to the first screen
 * ("home"), to role selection ("deny").
 */
export type RouteAccessDecision = 'allow' | 'pending' | 'checking' | 'recover' | 'deny' | 'home' | 'password';

type User = MobileSession | null | undefined;

const OPEN_AREAS = ['legal', '+not-found', 'device-locked', 'device-update-required'];
const PAYOUT_ROLES: readonly MobileRole[] = ['tenant', 'merchant', 'driver'];

function isMobileRole(value: unknown): value is MobileRole {
  return MOBILE_ROLES.some((role) => role === value);
}

export function activePortalSession(user: User): user is MobileSession {
  return (
    isMobileRole(user?.role) &&
    user?.accountStatus === 'ACTIVE' &&
    user.isActive === true &&
    user.approvalStatus === 'APPROVED' &&
    user.applicationOnly !== true
  );
}

export function canAccessRole(user: User, verification: SessionVerification, role: MobileRole): boolean {
  return verification === 'verified' && activePortalSession(user) && user.role === role;
}

export function canAccessPayoutReturn(user: User, verification: SessionVerification): boolean {
  return verification === 'verified' && activePortalSession(user) && PAYOUT_ROLES.includes(user.role);
}

/**
 * Whether the user has applied to work as a tenant, merchant or driver and is not approved yet, with an application or
 * without.
 */
export function isApplicantSession(user: User, verification: SessionVerification): boolean {
  return (
    verification === 'verified' &&
    user != null &&
    PAYOUT_ROLES.includes(user.role) &&
    (user.accountStatus === 'PENDING' || user.accountStatus === 'REJECTED')
  );
}

/** The role whose workspace a route belongs to, or null: "(tenant)" and "support" name a role, "(auth)" does not. */
export function roleForRoute(segments: readonly string[]): MobileRole | null {
  const area = (segments[0] ?? '').replace(/^\((.*)\)$/, '$1');
  return isMobileRole(area) ? area : null;
}

export function routeAccess(
  segments: readonly string[],
  user: User,
  verification: SessionVerification,
): RouteAccessDecision {
  const area = segments[0] || 'index';
  const screen = segments[1];

  if (OPEN_AREAS.includes(area)) return 'allow';
  if (isApplicantSession(user, verification)) return area === '(auth)' && screen === 'pending' ? 'allow' : 'pending';
  if (area === '(auth)' && screen !== 'pending') return 'allow';
  if (verification === 'verified' && user && needsPassword(user)) return 'password';
  if (area === 'device-setup' && !user && verification === 'anonymous') return 'allow';

  if (verification === 'checking') return 'checking';
  if (verification === 'unverified') return 'recover';
  if (verification !== 'verified' || !activePortalSession(user)) return 'deny';

  if (area === '(auth)' && segments.length === 2) return 'home';
  if (area === 'index') return 'allow';
  return mayOpen(area, segments, user) ? 'allow' : 'deny';
}

/** Whether an active session that the server has confirmed may open this route. */
function mayOpen(area: string, segments: readonly string[], user: MobileSession): boolean {
  if (area === 'finance' && segments.length === 2 && segments[1] === 'payout-return') {
    return PAYOUT_ROLES.includes(user.role);
  }
  if (area === 'device-setup') return user.role === 'merchant';
  return roleForRoute(segments) === user.role;
}

const gateCopy = copyByLanguage({
  title: { ar: 'تعذّر التحقق من الجلسة', en: 'Session verification unavailable' },
  body: {
    ar: 'لم يتمكّن الخادم من تأكيد حالة حسابك. بيانات دخولك المحفوظة باقية كما هي. تحقّق من اتصالك بالإنترنت ثم أعد المحاولة.',
    en: 'The server could not confirm your account status. Your stored sign-in credentials have been kept. Check your connection and retry.',
  },
  retry: { ar: 'إعادة التحقق', en: 'Verify again' },
  signIn: { ar: 'تسجيل الدخول من جديد', en: 'Sign in again' },
  denied: { ar: 'لا يمكن الدخول بهذا الحساب', en: 'Access is unavailable for this account' },
});

export type AuthGateCopy = typeof gateCopy.en & { rtl: boolean };

/** The texts of the route guard. Takes a whole language tag, such as "ar-SY". */
export function authGateCopy(languageTag: string): AuthGateCopy {
  const [language] = languageTag.toLowerCase().split(/[-_]/);
  const rtl = language === 'ar';
  return { ...gateCopy[rtl ? 'ar' : 'en'], rtl };
}

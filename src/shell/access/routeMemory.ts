import type { SessionVerification } from '@/core/auth/authState';
import type { MobileRole, MobileSession } from '@/core/session/record';
import { sameRouteFor } from './homeRoutes';
import { activePortalSession, canAccessRole, type RouteAccessDecision, roleForRoute } from './routeAccess';

type RouteParams = Record<string, string | string[] | undefined>;

/** The current route, and the session that sees it. */
type RouteVisit = {
  segments: readonly string[];
  params: RouteParams;
  user: MobileSession | null | undefined;
  verification: SessionVerification;
};

type RouteTarget = { pathname: string; params: RouteParams };
type RememberedRoute = { role: MobileRole; href: RouteTarget; owner?: string };

/** The routes to which the guard brings a user back once the server has confirmed their session. */
export type RouteMemory = {
  lastAllowedRoute?: RememberedRoute;
  pendingRestore?: RememberedRoute;
  restoreOwner?: string;
};

/** Identifies the user to whom a remembered route belongs: another account must not be led there. */
function routeOwner(user: MobileSession): string {
  return `${user.role}:${user.tenantId ?? ''}:${user.authUserId || user.id}`;
}

/** Updates the memory with the route that is on the screen now. */
export function rememberRoute(memory: RouteMemory, visit: RouteVisit): RouteMemory {
  const { user, verification } = visit;
  const role = roleForRoute(visit.segments);

  if (verification === 'anonymous') return {};
  if (verification === 'verified' && user && role && canAccessRole(user, verification, role)) {
    return { ...memory, lastAllowedRoute: { role, href: routeTarget(visit), owner: routeOwner(user) } };
  }
  if (verification === 'unverified' && memory.lastAllowedRoute && !memory.pendingRestore) {
    return { ...memory, pendingRestore: memory.lastAllowedRoute, restoreOwner: memory.lastAllowedRoute.owner };
  }
  if (verification === 'checking' && role) {
    return { ...memory, pendingRestore: { role, href: routeTarget(visit) } };
  }
  return memory;
}

/**
 * Decides where the user has to go now, if anywhere, and what stays in the memory. A route that waits for the session
 * to be confirmed comes before a refusal.
 */
export function nextMove(
  memory: RouteMemory,
  decision: RouteAccessDecision,
  { user, verification, isInWorkspace }: Pick<RouteVisit, 'user' | 'verification'> & { isInWorkspace: boolean },
): { memory: RouteMemory; target?: string | RouteTarget } {
  const { pendingRestore, restoreOwner, ...rest } = memory;

  if (decision === 'pending') return { memory: { ...rest, restoreOwner }, target: '/(auth)/pending' };
  if (decision === 'password' && user) {
    const signIn = { pathname: '/(auth)/login', params: { role: user.role, email: user.email } };
    return { memory: { ...rest, restoreOwner }, target: signIn };
  }
  if (decision === 'home') return { memory: { ...rest, restoreOwner }, target: '/' };
  if (verification === 'verified' && pendingRestore) {
    const sameOwner = !restoreOwner || (user && restoreOwner === routeOwner(user));
    if (sameOwner && activePortalSession(user) && user.role !== pendingRestore.role) {
      // The user is moved to their own home first. The route that a link has named opens from there.
      if (!isInWorkspace || decision !== 'allow') return { memory };
      const { pathname, params } = pendingRestore.href;
      const own = sameRouteFor(user.role, pathname);
      return { memory: rest, target: own && { pathname: own, params } };
    }
    // The workspace is still mounted below the cover: its owner stays where they were, and another user starts at their
    // own home.
    if (isInWorkspace) return { memory: rest, target: sameOwner ? undefined : '/' };
    const mayReturn = sameOwner && canAccessRole(user, verification, pendingRestore.role);
    return { memory: rest, target: mayReturn ? pendingRestore.href : undefined };
  }
  if (decision !== 'deny') return { memory };
  // An active user goes to their home. Only users who are signed out or not active choose a portal again.
  return { memory, target: activePortalSession(user) ? '/' : '/(auth)/role-select' };
}

/** The route by its file name, such as "/(customer)/store/[storeId]". The router fills in the parameters. */
function routeTarget({ segments, params }: RouteVisit): RouteTarget {
  return { pathname: `/${segments.join('/')}`, params };
}

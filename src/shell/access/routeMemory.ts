import type { SessionVerification } from '@/core/auth/authState';
import type { MobileRole, MobileSession } from '@/core/session/record';
import { sameRouteFor } from './homeRoutes';
import { activePortalSession, canAccessRole, type RouteAccessDecision, roleForRoute } from './routeAccess';

type RouteParams = Record<string, string | string[] | undefined>;

/** The route on screen and the session it is shown to. */
type RouteVisit = {
  segments: readonly string[];
  params: RouteParams;
  user: MobileSession | null | undefined;
  verification: SessionVerification;
};

type RouteTarget = { pathname: string; params: RouteParams };
type RememberedRoute = { role: MobileRole; href: RouteTarget; owner?: string };

/** Where to bring a person back to once the server has confirmed who they are. */
export type RouteMemory = {
  lastAllowedRoute?: RememberedRoute;
  pendingRestore?: RememberedRoute;
  restoreOwner?: string;
};

/** Tells whose routes these are: another account must never be led to them. */
function routeOwner(user: MobileSession): string {
  return `${user.role}:${user.tenantId ?? ''}:${user.authUserId || user.id}`;
}

/** What is known after another look at the route on screen. */
export function remember(memory: RouteMemory, visit: RouteVisit): RouteMemory {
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

/** Where the person has to go now, if anywhere, and what is left to remember. A held route comes before a refusal. */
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
      // The way there begins at the person's own home.
      if (!isInWorkspace || decision !== 'allow') return { memory };
      const { pathname, params } = pendingRestore.href;
      const own = sameRouteFor(user.role, pathname);
      return { memory: rest, target: own && { pathname: own, params } };
    }
    // The workspace was only covered: its owner is back where they were, and anybody else begins at their own start.
    if (isInWorkspace) return { memory: rest, target: sameOwner ? undefined : '/' };
    const mayReturn = sameOwner && canAccessRole(user, verification, pendingRestore.role);
    return { memory: rest, target: mayReturn ? pendingRestore.href : undefined };
  }
  if (decision !== 'deny') return { memory };
  // Only who is signed out, or may not work, has to choose a portal again.
  return { memory, target: activePortalSession(user) ? '/' : '/(auth)/role-select' };
}

/** The route by its name, such as "/(customer)/store/[storeId]": the router fills in the parameters. */
function routeTarget({ segments, params }: RouteVisit): RouteTarget {
  return { pathname: `/${segments.join('/')}`, params };
}

import { signedInSession } from '@/core/session/revision';
import { sameRouteFor } from '../access/homeRoutes';

/**
 * A link opens the path it names, in the user's own workspace where that has such a place. While the app starts, no
 * user is known yet: the route guard then leads to the same place once the server has confirmed the session.
 */
export function redirectSystemPath({ path }: { path: string; initial: boolean }): string {
  const user = signedInSession();
  const [, route = '', query = ''] = /^(?:[\w+.-]+:\/\/)?\/*([^?#]*?)\/*([?#].*)?$/.exec(path) ?? [];
  const own = user && route && sameRouteFor(user.role, `/${route}`);
  return own ? own + query : path || '/';
}

import {
  isActionHandled,
  type NavigationAction,
  type Router,
  type RouterActionResult,
  type TabNavigationState,
} from 'expo-router';

type State = TabNavigationState<Record<string, object | undefined>>;
type Visit = NonNullable<State['history']>[number];

/** For `navigation.dispatch`: leads back to a screen that the person has come through, and opens any other. */
export const backTo = (name: string) => ({ type: 'NAVIGATE', payload: { name, pop: true } });

/**
 * For tabs with `backBehavior="fullHistory"`, as their `UNSTABLE_router`. By themselves they remember only the last of
 * several visits in a row to one screen, so back would pass over the store from which another was opened. Where a
 * screen gives way to the one below it, back would lead from there to itself. And `backTo` would open a screen once more.
 */
export function keepEveryVisit<Action extends NavigationAction>(
  tabs: Router<State, Action>,
): Partial<Router<State, Action>> {
  return {
    getStateForAction(state, action, options) {
      const result = tabs.getStateForAction(state, action, options);
      if (!isActionHandled(result)) return result;
      const mayGoBack = action.payload && 'pop' in action.payload && action.payload.pop === true;
      const earlier = mayGoBack ? firstVisit(state, result) : -1;
      if (earlier >= 0) return wentBack(state, result, earlier);
      if (action.type === 'PUSH' || action.type === 'NAVIGATE') return opened(state, result);
      return action.type === 'REPLACE' ? replaced(result) : result;
    },
  };
}

function opened(before: State, result: RouterActionResult<State>): RouterActionResult<State> {
  const first = before.routes[before.index];
  // The first screen has no history yet when the app was opened through a link.
  const visits = before.history ?? (first ? [{ type: 'route', key: first.key, params: first.params }] : []);
  const left = visits.at(-1);
  const current = result.state.history?.at(-1);
  if (!left || !current || left.key !== current.key || isSamePlace(left, current)) return result;
  return { ...result, state: { ...result.state, history: [...visits, current] }, browserHistory: { type: 'push' } };
}

function replaced(result: RouterActionResult<State>): RouterActionResult<State> {
  const { state } = result;
  const visits = state.history ?? [];
  const [below, current] = visits.slice(-2);
  if (!below || !current || !isSamePlace(below, current)) return result;
  return {
    ...result,
    state: { ...state, history: [...visits.slice(0, -2), current] },
    browserHistory: { type: 'pop', count: 1, target: { navigatorKey: state.key, routeKey: current.key } },
  };
}

const firstVisit = ({ history = [] }: State, { state }: RouterActionResult<State>) =>
  history.findIndex(({ key }) => key === state.history?.at(-1)?.key);

/** To the first visit to that screen: nothing that came after it is left. */
function wentBack(
  { history = [] }: State,
  result: RouterActionResult<State>,
  place: number,
): RouterActionResult<State> {
  const { state } = result;
  const current = state.history?.at(-1);
  const count = history.length - 1 - place;
  // Of two quick presses, the second finds the person there.
  if (!current || count === 0) return result;
  return {
    ...result,
    state: { ...state, history: [...history.slice(0, place), current] },
    browserHistory: { type: 'pop', count, target: { navigatorKey: state.key, routeKey: current.key } },
  };
}

function isSamePlace(some: Visit, other: Visit): boolean {
  return some.key === other.key && placeOf(some.params) === placeOf(other.params);
}

/** What tells a store from the next. A notification only opens in a sheet, over a screen that stays as it was. */
export function placeOf(parameters: object = {}): string {
  return JSON.stringify(
    Object.entries(parameters)
      .filter(([name]) => name !== 'notificationId')
      .sort(),
  );
}

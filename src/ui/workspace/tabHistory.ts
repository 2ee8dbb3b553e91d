import {
  isActionHandled,
  type NavigationAction,
  type Router,
  type RouterActionResult,
  type TabNavigationState,
} from 'expo-router';

type State = TabNavigationState<Record<string, object | undefined>>;
type Visit = NonNullable<State['history']>[number];

/**
 * Action for `navigation.dispatch`. Goes back to the screen if the user has come through it, and opens it otherwise.
 */
export const backTo = (name: string) => ({ type: 'NAVIGATE', payload: { name, pop: true } });

/**
 * Completes the history of tabs with `backBehavior="fullHistory"`; pass it as their `UNSTABLE_router`. By default,
 * several visits in a row to one screen count as one, so "back" would skip the store from which the user opened another
 * store. Also, `REPLACE` could leave the same place twice in a row, and `backTo` would open a screen again instead of
 * going back.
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
  // When a link has opened the app, the history is undefined until a second screen is opened.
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

/** Goes back to the visit at index `place`, and drops all visits after it. */
function wentBack(
  { history = [] }: State,
  result: RouterActionResult<State>,
  place: number,
): RouterActionResult<State> {
  const { state } = result;
  const current = state.history?.at(-1);
  const count = history.length - 1 - place;
  // The second tap of a double tap: the user is there already.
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

/**
 * Text that identifies a screen by its parameters, such as the store it shows. `notificationId` is left out: it opens a
 * sheet over the same screen.
 */
export function placeOf(parameters: object = {}): string {
  return JSON.stringify(
    Object.entries(parameters)
      .filter(([name]) => name !== 'notificationId')
      .sort(),
  );
}

/*
 * Checks, on fake timers, that the covers `SteadyLayer` lays over newly added controls all go away
 * again, even after two had the same box.
 */
import { act, render, screen } from '@testing-library/react-native';
import { SAME_TAP_MS } from '../widgets/PressShield';
import { type PressGuard, PressGuardContext } from './pressGuard';
import { SteadyLayer } from './SteadyScroll';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

/**
 * The covers are `aria-hidden`, so the query has to ask for hidden elements.
 */
const covers = () => screen.queryAllByTestId('press-shield', { includeHiddenElements: true });
const pass = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms));

test('no control stays covered for good after two have shared a place for a moment', async () => {
  let guard: PressGuard | undefined;
  const takeGuard = (given: PressGuard | undefined) => {
    guard = given;
    return null;
  };
  await render(
    <SteadyLayer>
      <PressGuardContext.Consumer>{takeGuard}</PressGuardContext.Consumer>
    </SteadyLayer>,
  );
  if (!guard) throw new Error('The layer has no guard.');
  const at = (top: number) => ({ getBoundingClientRect: () => ({ left: 0, top, width: 300, height: 44 }) }) as never;
  // Views have no place in a test.
  Object.defineProperty(guard, 'surface', { get: () => at(0), set: () => undefined });
  // The second and third both lie at 100. Covers keyed by their place would then share a key, and
  // React could leave one behind when the list changes.
  const [above] = [50, 100, 100].map((top) => guard?.add(at(top)));
  await pass(0);
  expect(covers()).toHaveLength(3);
  if (above) guard.remove(above);
  await pass(SAME_TAP_MS);
  expect(covers()).toHaveLength(0);
});

/*
 * Drives the focus binding with a hand-made app state and reads the result from the query
 * library's shared `focusManager`. Since both tests use that one manager, each ends by unbinding,
 * which sets the focus back to undefined for the next.
 */
import { focusManager } from '@tanstack/react-query';
import { bindNativeQueryFocus } from './bindNativeQueryFocus';

function appStateSource(currentState?: string) {
  const listeners = new Set<(state: string) => void>();
  return {
    currentState,
    addEventListener: (_event: 'change', listener: (state: string) => void) => {
      listeners.add(listener);
      return { remove: () => listeners.delete(listener) };
    },
    change: (state: string) => {
      for (const listener of listeners) listener(state);
    },
  };
}

test('queries count as focused exactly while the app is in the foreground', () => {
  const source = appStateSource('background');
  const unbind = bindNativeQueryFocus(source);
  expect(focusManager.isFocused()).toBe(false);

  source.change('active');
  expect(focusManager.isFocused()).toBe(true);
  source.change('inactive');
  expect(focusManager.isFocused()).toBe(false);

  unbind();
  // Unbinding hands the decision back to the library, which reports focused here. The 'background'
  // that follows changes nothing, because the listener is gone from the set.
  expect(focusManager.isFocused()).toBe(true);
  source.change('background');
  expect(focusManager.isFocused()).toBe(true);
});

test('a device that reports no state yet leaves the focus to the query cache', () => {
  const unbind = bindNativeQueryFocus(appStateSource());
  expect(focusManager.isFocused()).toBe(true);
  unbind();
});

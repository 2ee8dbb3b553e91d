/*
 * Plays app state changes into `foreground.onReturn` and counts its calls: a plain trip to the
 * background counts, one begun inside `duringSystemScreen` does not, and the next plain trip
 * counts again.
 */
import { AppState, type AppStateStatus } from 'react-native';
import { foreground } from './foreground';

test('a return counts when the person was away, not when a system screen of the app closes', async () => {
  const listen = jest.spyOn(AppState, 'addEventListener');
  const returned = jest.fn();
  const end = foreground.onReturn(returned);
  const change = (state: AppStateStatus) => listen.mock.calls[0]?.[1](state as never);

  change('background');
  change('active');
  expect(returned).toHaveBeenCalledTimes(1);

  // The phone reports the return after the picker has given its answer.
  await foreground.duringSystemScreen(async () => change('background'));
  // No system screen counts as open any more at this point; only the remembered departure keeps
  // this return from counting.
  change('active');
  expect(returned).toHaveBeenCalledTimes(1);

  change('background');
  change('active');
  expect(returned).toHaveBeenCalledTimes(2);
  end();
});

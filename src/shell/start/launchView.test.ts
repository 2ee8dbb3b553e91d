/*
 * Checks what is shown at each moment of the launch. Each row gives only the fields that differ
 * from the state at mount.
 */
import { type LaunchState, launchView } from './launchView';

const atMount: LaunchState = { fontsLoaded: false, fontError: null, fontWaitOver: false, coverSeen: false };
const fontError = new Error('no font');

// The order of the rules matters in the last row: a font error wins even when the cover and the
// wait are over.
test.each<[string, Partial<LaunchState>, string]>([
  ['at the start', {}, 'cover'],
  ['fonts are there early', { fontsLoaded: true }, 'covered app'],
  ['fonts are there early and the cover was seen', { fontsLoaded: true, coverSeen: true }, 'app'],
  ['fonts take longer than the cover', { coverSeen: true }, 'cover'],
  ['fonts never come', { coverSeen: true, fontWaitOver: true }, 'app'],
  ['fonts fail early', { fontError }, 'failure'],
  ['fonts fail while the app is shown without them', { fontError, coverSeen: true, fontWaitOver: true }, 'failure'],
])('%s', (_moment, state, view) => {
  expect(launchView({ ...atMount, ...state })).toBe(view);
});

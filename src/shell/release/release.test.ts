/*
 * Checks the pure rules of the release check: the update decision, the policy schema, the two time
 * limits and the way to the store. The policy comes from the sandbox server and passes the real
 * schema, so both have to agree on its shape. `NOW` is fixed, which lets the cases test a limit to
 * the millisecond.
 */
import { publishRelease } from '../../../sandbox/server/releasePolicy';
import { createSandbox } from '../../../sandbox/server/sandbox';
import { openOfficialPlay, optionalDismissed, releaseDecision } from './release';
import { cachedRelease, type ReleasePolicy, releasePolicySchema } from './releasePolicy';

const NOW = Date.parse('2026-03-01T12:00:00Z');
const DAY = 24 * 60 * 60 * 1000;

/**
 * Changes are laid over the published policy and typed as unknown, so a case can hold values that
 * the schema refuses.
 */
function published(change: Partial<Record<keyof ReleasePolicy, unknown>> = {}) {
  const { world } = createSandbox();
  publishRelease(world, { latest: 40, minimum: 30 });
  return { ...world.releasePolicy, ...change };
}

const policy = releasePolicySchema.parse(published());

// With minimum 30 and latest 40, build 29 has to update and build 39 may. 0, 1.5 and NaN are no
// version codes: they give NONE, although 0 is below 30.
test.each([
  [29, 'REQUIRED'],
  [30, 'OPTIONAL'],
  [39, 'OPTIONAL'],
  [40, 'NONE'],
  [41, 'NONE'],
  [0, 'NONE'],
  [1.5, 'NONE'],
  [Number.NaN, 'NONE'],
])('build %d is asked for an update: %s', (installed, decision) => {
  expect(releaseDecision(installed, policy)).toBe(decision);
  expect(releaseDecision(installed, { ...policy, isEnabled: false })).toBe('NONE');
  expect(releaseDecision(installed, null)).toBe('NONE');
});

// Mode REQUIRED needs both version codes to be equal: 40 and 40 pass, 30 and 40 do not.
test.each([
  ['without release notes', { releaseNotesAr: '', releaseNotesEn: '' }, true],
  ['that requires the latest build', { updateMode: 'REQUIRED', minimumSupportedVersionCode: 40 }, true],
  ['that requires less than the latest build', { updateMode: 'REQUIRED' }, false],
  ['whose minimum is above the latest build', { minimumSupportedVersionCode: 41 }, false],
  ['that names another listing', { storeUrl: `${policy.storeUrl}/` }, false],
  ['of another platform', { platform: 'IOS' }, false],
  ['without a title', { titleEn: '' }, false],
  ['with a local time', { releaseDate: '2026-03-01T12:00:00+03:00' }, false],
])('a policy %s', (_, change, isValid) => {
  expect(releasePolicySchema.safeParse(published(change)).success).toBe(isValid);
});

// Exactly one day still counts. A negative age is a confirmation in the future, as after the clock
// was set back.
test.each([
  [DAY, policy],
  [DAY + 1, null],
  [-1, null],
])('a policy that was confirmed %d ms ago', (age, found) => {
  expect(cachedRelease(JSON.stringify({ policy, confirmedAt: NOW - age }), NOW)).toEqual(found);
});

// Here the limit itself is already too old. Putting off version 39 does not hide version 40.
test.each([
  [40, 7 * DAY - 1, true],
  [40, 7 * DAY, false],
  [40, -1, false],
  [39, 0, false],
])('version %d was put off %d ms ago', (version, age, isHidden) => {
  expect(optionalDismissed(JSON.stringify({ version, at: NOW - age }), policy, NOW)).toBe(isHidden);
});

test.each(['', 'null', '7', '{'])(
  'the damaged stored value "%s" neither hides an update nor requires one',
  (stored) => {
    expect(cachedRelease(stored)).toBeNull();
    expect(optionalDismissed(stored, policy)).toBe(false);
  },
);

test('a phone without the Play Store opens the app’s page in the browser', async () => {
  // Only the first call fails, so the second address shows the fallback.
  const open = jest.fn().mockRejectedValueOnce(new Error('No app')).mockResolvedValue(undefined);
  await openOfficialPlay(open);
  expect(open.mock.calls).toEqual([['market://details?id=com.nolto.devid.app'], [policy.storeUrl]]);
});

/*
 * Checks which texts FeatureState and SettlementNote show for their props, and when a failed read
 * can be retried.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { FeatureState, SettlementNote } from './FeatureParts';

jest.mock('expo-router', () => ({ useSegments: () => ['(driver)'] }));
// Fixes the language without a provider, so the texts expected below are the English entries of
// featureCopy.
jest.mock('../../language/I18nProvider', () => ({ useI18n: () => ({ language: 'en' }) }));

/**
 * The counts expected below are per row, so the Jest setup has to clear the calls of this shared
 * mock between tests.
 */
const retry = jest.fn();

// The button needs both an error and a retry: the third row lacks the retry, the fourth the error.
// A null error is no failure, so the last row shows the empty text.
test.each([
  [{ loading: true, error: undefined, retry }, 'Loading…', false],
  [{ loading: false, error: new Error('offline'), retry }, 'Unable to load data', true],
  [{ loading: false, error: new Error('offline') }, 'Unable to load data', false],
  [{ loading: false, error: null, retry }, 'No stores', false],
])('a read in the state %j says %p', async (state, text, canRetry) => {
  await render(<FeatureState {...state} empty="No stores" />);
  expect(screen.getByText(text)).toBeOnTheScreen();
  expect(screen.queryAllByRole('button', { name: 'Retry' })).toHaveLength(canRetry ? 1 : 0);
  if (canRetry) await fireEvent.press(screen.getByRole('button', { name: 'Retry' }));
  expect(retry).toHaveBeenCalledTimes(canRetry ? 1 : 0);
});

// A missing mode reads like any mode other than MERCHANT_MANAGED. The last sentence depends on
// frozen alone.
test.each([
  ['MERCHANT_MANAGED', true, 'Managed by merchant', 'This model was recorded when the order was assigned.'],
  [undefined, false, 'Directly to driver', 'Current model for new assignments. Previous settlements remain unchanged.'],
])('the mode %p reads as such', async (mode, frozen, title, scope) => {
  await render(<SettlementNote mode={mode} frozen={frozen} />);
  expect(screen.getByText(title)).toBeOnTheScreen();
  expect(screen.getByText(scope)).toBeOnTheScreen();
});

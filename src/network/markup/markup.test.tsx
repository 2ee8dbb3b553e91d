/*
 * Checks which typed markups may be sent, and how the form behaves under a locked rule and a free
 * one. The form tests run against the sandbox server and begin with a failed read, so each of them
 * also covers the retry. A small page holds the selection and prints it, which lets the tests
 * compare exactly what the form reported.
 */
import { fireEvent, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { Text } from 'react-native';
import { press, renderRoutes } from '@/testing/renderRoutes';
import { signIn } from '@/testing/signIn';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox } from '../../../sandbox/server/inTests';
import { MerchantMarkupChoice } from './MerchantMarkupChoice';
import { type MarkupSelection, type MarkupType, validMerchantMarkupSelection } from './markup';

// These texts go to the validation directly. The Arabic digit fails here, whereas in the form it
// is normalized first. Spaces around a number are accepted.
test.each<[MarkupType, string, boolean]>([
  ['PERCENTAGE', '100.00', true],
  ['PERCENTAGE', ' 12.5 ', true],
  ['PERCENTAGE', '100.01', false],
  ['PERCENTAGE', '150', false],
  ['PERCENTAGE', '-1', false],
  ['PERCENTAGE', '1e1', false],
  ['PERCENTAGE', '.5', false],
  ['PERCENTAGE', '5.', false],
  ['PERCENTAGE', '٥', false],
  ['PERCENTAGE', '', false],
  ['FIXED', '150', true],
  ['FIXED', '1000000000.00', true],
  ['FIXED', '1000000000.01', false],
])('a %s markup of "%s" may be sent: %s', (type, value, expected) => {
  expect(validMerchantMarkupSelection({ mode: 'CUSTOM', rule: { type, value } })).toBe(expected);
});

/**
 * A locked rule as the server sends it. 750 basis points are 7.5%, which the first case below
 * expects.
 */
const governance = {
  mode: 'PLATFORM_LOCKED',
  type: 'PERCENTAGE',
  basisPoints: 750,
  fixedAmountMinor: null,
  currencyCode: null,
  version: 3,
  effectiveFrom: null,
};

/**
 * Plays the parent that owns the selection. Without storing it, the chips and the field would
 * never show a change.
 */
function Page() {
  const [value, setValue] = useState<MarkupSelection>();
  return (
    <>
      <MerchantMarkupChoice currency="USD" value={value} onChange={(selection) => setValue(selection)} />
      <Text>{`chosen: ${JSON.stringify(value)}`}</Text>
    </>
  );
}

/**
 * Opens the page and gets past a failed first read. The faults are planned before signing in and
 * in this order: the first read is dropped, and the retry gets the given rule with status 200.
 * Without a rule, the retry gets the sandbox's own answer, under which the form is free.
 */
async function open(rule?: object) {
  const { world } = connectSandbox();
  const path = '/api/tenant/finance/economic-rules';
  planFault(world, { path, kind: 'drop' });
  if (rule) planFault(world, { path, kind: 'refuse', status: 200, body: { workspace: { markupGovernance: rule } } });
  await signIn('tenant');
  await renderRoutes({ '(tenant)/index': Page }, { initialUrl: '/' });
  await press('Unable to load markup policy — Retry');
}

// Each case overrides parts of the rule above. In the second, 150000.00 minor units are 1,500
// dollars, and the basis points left in the rule have no effect on a fixed amount.
test.each([
  [{}, '7.5%'],
  [{ type: 'FIXED', fixedAmountMinor: '150000.00', currencyCode: 'USD' }, '$1,500'],
])('where the platform has set the markup, the default is taken and nothing can be chosen', async (rule, markup) => {
  await open({ ...governance, ...rule });
  expect(screen.getByText(`Markup set by platform administration · ${markup}`)).toBeTruthy();
  expect(screen.getByText('Version 3')).toBeTruthy();
  // Nothing was pressed after the retry, so this selection comes from the effect alone.
  expect(screen.getByText('chosen: {"mode":"DEFAULT"}')).toBeTruthy();
  expect(screen.queryAllByRole('radio')).toHaveLength(0);
});

test('an operator types a markup of its own on an Arabic keyboard', async () => {
  await open();
  expect(screen.getByText('chosen: undefined')).toBeTruthy();
  await press('Custom markup', 'radio');
  const hint = 'Enter a percentage from 0 to 100, with at most two decimal places.';
  // The value is still empty at this point, which must not count as an error.
  expect(screen.queryByText(hint)).toBeNull();
  // Arabic digits and decimal separator for 150.5, which is above the limit of 100 for a
  // percentage.
  await fireEvent.changeText(screen.getByLabelText('Product markup value'), '١٥٠٫٥');
  expect(screen.getByText(hint)).toBeTruthy();
  // Changing the type has to clear the value, and the hint disappears with it.
  await press('Amount per unit', 'radio');
  expect(screen.getByText(/\(USD\)$/)).toBeTruthy();
  expect(screen.queryByText(/^Enter/)).toBeNull();
  expect(screen.getByText('chosen: {"mode":"CUSTOM","rule":{"type":"FIXED","value":""}}')).toBeTruthy();
  // The same text is now within the limits, and the selection holds it in Latin digits with a
  // point.
  await fireEvent.changeText(screen.getByLabelText('Product markup value'), '١٥٠٫٥');
  expect(screen.getByText('chosen: {"mode":"CUSTOM","rule":{"type":"FIXED","value":"150.5"}}')).toBeTruthy();
});

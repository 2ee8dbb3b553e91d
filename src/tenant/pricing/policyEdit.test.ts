/*
 * Checks how a typed start time is read, and how edited zone prices are merged with a policy saved
 * in the meantime.
 */
import type { DeliveryFeePolicy, ZonePriceRow } from './deliveryPolicy';
import { zonePriceDraftRows } from './deliveryPolicyDraft';
import { NOTHING_EDITED, policyForm, readEffectiveDate } from './policyEdit';

// A time zone is required, since a time without one has no fixed moment. 31 February is refused
// rather than moved into March.
test.each([
  ['', null],
  ['2030-03-01T08:00:00+03:00', '2030-03-01T05:00:00.000Z'],
  [' ٢٠٣٠-٠٣-٠١T٠٨:٠٠:٠٠z ', '2030-03-01T08:00:00.000Z'],
  ['2030-03-01T08:00:00', undefined],
  ['2030-13-01T08:00:00Z', undefined],
  ['soon+03:00', undefined],
  ['2030-03-01 08:00+03:00', '2030-03-01T05:00:00.000Z'],
  ['2030-02-31T08:00:00Z', undefined],
  ['03/04/2030 08:00 +03:00', undefined],
])('a version that is to begin at "%s" begins at %s', (typed, expected) => {
  expect(readEffectiveDate(typed)).toBe(expected);
});

test('prices that a colleague has saved meanwhile stand beside those that the person has changed', () => {
  const policy = (fees: Record<string, number>): DeliveryFeePolicy => ({
    mode: 'ZONE_BASED',
    zonePrices: Object.entries(fees).map(
      ([way, feeMinor]): ZonePriceRow => ({ originZoneId: 'a', destinationZoneId: way, feeMinor }),
    ),
  });
  const before = zonePriceDraftRows(policy({ mine: 1, theirs: 2, both: 3, dropped: 4, gone: 5 }));
  const rows = zonePriceDraftRows(policy({ mine: 10, theirs: 2, both: 30, gone: 5, added: 6 }));
  // The user's changes win (`mine`, `both`), as does the removal of `dropped`. Untouched `theirs`
  // takes the new 20, and untouched `gone` disappears with the saved row. `new` comes last because
  // unknown saved routes follow the form's rows.
  const saved = policy({ mine: 1, theirs: 20, both: 33, dropped: 4, new: 7 });
  const { zoneRows } = policyForm(saved, { ...NOTHING_EDITED, zones: { rows, before } });
  const expected = { mine: 10, theirs: 20, both: 30, added: 6, new: 7 };
  expect(zoneRows).toEqual(zonePriceDraftRows(policy(expected)));
});

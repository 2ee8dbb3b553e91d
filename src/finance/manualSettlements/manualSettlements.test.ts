/*
 * Checks how a transfer form becomes a request body and what is worked out from a statement's
 * history. Histories are written as short strings, which `eventsOf` turns into raw events. These
 * pass through `manualSettlementStatementSchema` first, so the functions under test get the
 * amounts and totals that the schema derives. Raw amounts are in minor units, 100 to the pound.
 */
import { pounds } from '@/testing/amounts';
import {
  isToBeSentAgain,
  manualSettlementStatementSchema,
  manualTransferPayload,
  refusedTransfers,
  type TransferForm,
} from './manualSettlements';

/**
 * Arabic digits and outer blanks have to come out as "150050" and "TX 1". The last two fields
 * would both be refused for cash, which shows that other methods never read them.
 */
const transfer: TransferForm = {
  amount: '١٥٠٠٫٥',
  method: 'SHAM_CASH',
  accountId: 'account-1',
  reference: ' TX ١ ',
  occurredAt: 'ignored',
  handoverLocation: '<ignored>',
};
/**
 * The empty time is no fault, as a handover may be reported without one. The account is still set
 * here, but cash sends null instead.
 */
const handover: TransferForm = { ...transfer, method: 'CASH_HANDOVER', occurredAt: '', handoverLocation: 'Office' };
const report = (form: TransferForm) => manualTransferPayload('statement-1', 'SYP', form);

// `toEqual` passes over keys that are undefined, such as `proofReference` here.
test('a transfer names its account, money from hand to hand its place and time', () => {
  expect(report(transfer)).toEqual({
    body: {
      allocations: [{ statementId: 'statement-1', amountMinor: '150050' }],
      currency: 'SYP',
      method: 'SHAM_CASH',
      receivingAccountId: 'account-1',
      paymentReference: 'TX 1',
    },
  });
  // 10:00 at +03:00 is 07:00 in UTC. The time also leaves out its seconds, which only the second
  // form in `zonedTime` accepts.
  expect(report({ ...handover, occurredAt: '٢٠٢٦-١٠-٢٥T10:00+03:00' })).toMatchObject({
    body: { receivingAccountId: null, occurredAt: '2026-10-25T07:00:00.000Z', handoverLocation: 'Office' },
  });
});

// Where several fields are wrong, the first check wins: without account and reference, the fault
// is the account. 14:30 has no zone, 30 February does not exist, and 301 signs are one more than a
// place may have.
test.each<[Partial<TransferForm>, string]>([
  [{ amount: '0' }, 'amount'],
  [{ accountId: '', reference: '' }, 'accountId'],
  [{ reference: ' ' }, 'reference'],
  [{ ...handover, occurredAt: '2026-10-25 14:30' }, 'occurredAt'],
  [{ ...handover, occurredAt: '2026-02-30T14:30:00Z' }, 'occurredAt'],
  [{ ...handover, handoverLocation: 'a'.repeat(301) }, 'signs'],
  [{ reference: 'TX <1>' }, 'signs'],
])('with %j the report is stopped at "%s"', (change, fault) => {
  expect(report({ ...transfer, ...change })).toEqual({ fault });
});

test('an answer counts also where it does not repeat what the report says', () => {
  const answer = { id: 'answer', eventType: 'RECIPIENT_CONFIRMED', reportId: 'report' };
  const statement = { currency: 'SYP', position: {}, transfers: [answer] };
  expect(manualSettlementStatementSchema.parse(statement).transfers).toMatchObject([answer]);
});

/** The events of a history such as "A 100", "A no", "B 90 A": reports with amount and reference, and their answers. */
function eventsOf(history: string[]) {
  // Any other word in second place is taken as the amount of a report.
  const answers = { yes: 'RECIPIENT_CONFIRMED', no: 'RECIPIENT_REJECTED', disputed: 'DISPUTED' };
  return history.map((step, hour) => {
    // Without a third word, a report has its own id as reference. "B 90 A" thus reports what has
    // come of A, while "B 90" is a separate transfer. In an answer, the first word is the id of
    // the report it answers.
    const [id = '', what = '', reference = id] = step.split(' ');
    const eventType = answers[what as keyof typeof answers];
    // The position in the history sets the hour, so no two events share a time. More than 14 steps
    // would run past 23:00.
    const createdAt = `2026-05-01T${10 + hour}:00:00Z`;
    return eventType
      ? { id: `${id} answer ${hour}`, reportId: id, eventType, createdAt }
      : { id, eventType: 'PAYER_REPORTED', amountMinor: what, reference, createdAt };
  });
}

// Amounts cover refusals in the order in which these were made: after "A no" and "B no", "C 100"
// uses up its 100 on A, and B stays. "C 100 B" shares B's reference, so it settles B alone and its
// amount covers nothing else.
test.each<[string, string[], string[]]>([
  ['waits for its answer', ['A 100'], []],
  ['is said not to have come', ['A 100', 'A no'], ['A']],
  ['is disputed, then said not to have come', ['A 100', 'A disputed', 'A no'], ['A']],
  ['is found after all', ['A 100', 'A disputed', 'A yes'], []],
  ['is reported again', ['A 100', 'A disputed', 'B 100'], []],
  ['is reported again, and refused again', ['A 100', 'A no', 'B 100', 'B no'], ['B']],
  ['is followed by a smaller one', ['A 100', 'A no', 'B 40', 'B yes'], ['A']],
  ['has come in part, which is reported', ['A 100', 'A disputed', 'B 90 A'], []],
  ['has come in part, which is not there either', ['A 100', 'A disputed', 'B 90 A', 'B no'], ['B']],
  ['is refused after the part that has come was reported', ['A 100', 'B 90 A', 'A no', 'B yes'], []],
  ['is refused after the next one was reported', ['A 100', 'B 200', 'A no'], ['A']],
  ['is refused like another, and one of them is reported again', ['A 100', 'B 100', 'A no', 'B no', 'C 100'], ['B']],
  ['is refused like another, which is reported again', ['A 100', 'B 100', 'A no', 'B no', 'C 100 B'], ['A']],
])('when a transfer %s (%j), %j has to be looked for', (_, history, refused) => {
  const events = eventsOf(history);
  const position = { outstandingMinor: '300' };
  // The result must depend on `createdAt`, not on the order in which the server lists the events.
  for (const transfers of [events, events.toReversed()]) {
    const statement = manualSettlementStatementSchema.parse({ currency: 'SYP', position, transfers });
    expect(refusedTransfers(statement).map(({ id }) => id)).toEqual(refused);
    const paid = { ...statement, outstanding: { minor: 0n, currency: 'SYP' } };
    expect(refusedTransfers(paid)).toEqual([]);
  }
});

// Only reports without an answer count against the debt. B 40 and C 60 make up the 100 owed, so
// nothing is left. In the last case both reports are answered, so 0 stands against 10.
test.each<[string[], string, boolean]>([
  [['A 100'], '300', false],
  [['A 100', 'A no'], '100', true],
  [['A 100', 'A no', 'B 40', 'C 60'], '100', false],
  [['A 100', 'B 50', 'A no'], '150', true],
  [['A 100', 'A disputed', 'B 90 A', 'B yes'], '10', true],
])('after %j, with %s still owed, something is to be sent again: %s', (history, outstandingMinor, isLeft) => {
  const statement = { currency: 'SYP', position: { outstandingMinor }, transfers: eventsOf(history) };
  expect(isToBeSentAgain(manualSettlementStatementSchema.parse(statement))).toBe(isLeft);
});

test.each<[string, string[], object, number | undefined]>([
  ['what the server says', ['A 200'], { unreportedMinor: '400' }, 4],
  ['what is neither confirmed nor reported', ['A 200'], {}, 5],
  ['also what was refused, although the server still counts it', ['A 200', 'A no'], {}, 7],
  ['unknown where a figure is missing', ['A 200'], { recipientConfirmedMinor: null }, undefined],
])('what is still to transfer is %s', (_, history, told, unreported) => {
  // From these figures, 1000 - 300 - 200 leaves 500, or 5 pounds. After a refusal, the 200 gives
  // way to the sum of the unanswered reports, here 0, which leaves 700.
  const figures = { entitlementMinor: '1000', recipientConfirmedMinor: '300', pendingReportedMinor: '200' };
  // Some servers have taken the reported part off what is outstanding.
  const position = { ...figures, outstandingMinor: '500', ...told };
  const statement = { currency: 'SYP', position, transfers: eventsOf(history) };
  expect(manualSettlementStatementSchema.parse(statement).unreported).toEqual(
    unreported === undefined ? undefined : pounds(unreported),
  );
});

test('a transfer for one statement alone can be answered although its total is missing', () => {
  // The amount is the total only where exactly one statement is named. With two it may be just a
  // share, and with none named nobody can tell.
  const transfers = [['s1'], ['s1', 's2'], null].map((statementIds, id) => {
    return { id: `t${id}`, eventType: 'PAYER_REPORTED', amountMinor: '70000', statementIds };
  });
  const statement = manualSettlementStatementSchema.parse({ currency: 'SYP', position: {}, transfers });
  expect(statement.transfers.map(({ total }) => total)).toEqual([pounds(700), undefined, undefined]);
});

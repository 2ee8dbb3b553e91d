import { manualSettlementStatementSchema, manualTransferPayload, type TransferForm } from './manualSettlements';

const transfer: TransferForm = {
  amount: '١٥٠٠٫٥',
  method: 'SHAM_CASH',
  accountId: 'account-1',
  reference: ' TX ١ ',
  occurredAt: 'ignored',
  handoverLocation: '<ignored>',
};
const handover: TransferForm = { ...transfer, method: 'CASH_HANDOVER', occurredAt: '', handoverLocation: 'Office' };
const report = (form: TransferForm) => manualTransferPayload('statement-1', 'SYP', form);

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
  expect(report({ ...handover, occurredAt: '٢٠٢٦-١٠-٢٥T10:00+03:00' })).toMatchObject({
    body: { receivingAccountId: null, occurredAt: '2026-10-25T07:00:00.000Z', handoverLocation: 'Office' },
  });
});

test.each<[Partial<TransferForm>, string]>([
  [{ amount: '0' }, 'amount'],
  [{ accountId: '', reference: '' }, 'accountId'],
  [{ reference: ' ' }, 'reference'],
  [{ ...handover, occurredAt: '2026-10-25 14:30' }, 'occurredAt'],
  [{ ...handover, occurredAt: '2026-02-30T14:30:00Z' }, 'occurredAt'],
  [{ ...handover, handoverLocation: 'a'.repeat(301) }, 'handoverLocation'],
])('with %j the report is stopped at "%s"', (change, fault) => {
  expect(report({ ...transfer, ...change })).toEqual({ fault });
});

test('an answer counts also where it does not repeat what the report says', () => {
  const answer = { id: 'answer', eventType: 'RECIPIENT_CONFIRMED', reportId: 'report' };
  const statement = { currency: 'SYP', position: {}, transfers: [answer] };
  expect(manualSettlementStatementSchema.parse(statement).transfers).toMatchObject([answer]);
});

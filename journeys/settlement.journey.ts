/*
 * Pays one weekly statement of a store in two transfers, with the operator on one phone and the
 * store on another. The operator reports a transfer, the store confirms its receipt, and each side
 * then returns to its app to read the new sums. Amounts are held in minor units and divided by 100
 * only for typing and display. The sandbox statement is the measure: one transfer after a lost
 * answer, and the full sum confirmed at the end.
 */
import assert from 'node:assert/strict';
import { statementsOf } from '../sandbox/finance/statements.ts';
import { planFault } from '../sandbox/server/faults.ts';
import { displayFinancialReference } from '../src/finance/financialReference.ts';
import type { Journeys, Phone } from './phone.ts';

/**
 * Formats minor units as the screen shows them: 666700 becomes "6,667".
 */
const pounds = (minor: number) => new Intl.NumberFormat('en').format(minor / 100);

/**
 * Needs the transfer form to be open. The amount is typed without grouping, so 333300 is entered
 * as "3333".
 */
async function report(operator: Phone, minor: number, reference: string): Promise<void> {
  await operator.field('Transfer amount (SYP)').fill(String(minor / 100));
  await operator.field('External transfer / cash handover reference').fill(reference);
  await operator.press('Report transfer · awaiting receipt');
}

/**
 * Waits at the end until the review has closed, so that the caller does not read sums from before
 * the confirmation.
 */
async function confirm(store: Phone, minor: number, reference: string): Promise<void> {
  await store.press(`Review actual receipt ${reference}`);
  await store.field('Amount actually received (SYP)').fill(String(minor / 100));
  await store.field('Receipt basis / rejection or dispute reason (at least 8 characters)').fill('Seen in the wallet');
  await store.page.getByRole('switch').click();
  // The typed text has to be there when the user returns after a look at their wallet.
  await store.lookAway(() => store.letPass(600));
  await store.press('Confirm actual receipt');
  await store.page.getByText('Recipient review').waitFor({ state: 'hidden' });
}

export const journeys: Journeys = {
  'an operator pays a store in two transfers, the first with a lost answer, and both see the same sums': async (
    operator,
  ) => {
    const { world } = operator.server;
    // Reads the statement afresh at each call. It may name week before its declaration because it
    // is first called after week has its value.
    const issued = () => statementsOf(world, 'store-yasmin').find(({ id }) => id === week);
    const week = statementsOf(world, 'store-yasmin').find(({ stage }) => stage === 'ISSUED')?.id;
    const due = issued()?.due ?? 0;
    // About a third of the sum, rounded down to whole pounds: a due of 1000000 gives 3333 * 100 =
    // 333300 and leaves 666700. Without an issued statement, due is 0 and the assertion below
    // stops the journey.
    const first = Math.floor(due / 300) * 100;
    assert(week && first > 0);

    await operator.startSignedIn('tenant');
    await operator.press(/^Merchant settlements/);
    await operator.openTab('Manual store payments');
    await operator.press(`Open financial details ${week}`);
    await operator.press('Prepare statement');
    await operator.press(/محفظة الياسمين/);
    await operator.lookAway(() => operator.letPass(900));
    await operator.attachPictures('Attach private proof (optional)');
    await operator.sees('Private attachment saved; unverified.');

    const path = '/api/finance/v2/manual-settlements';
    planFault(world, { path: `${path}/transfers`, kind: 'dropAnswer' });
    // The read before the command still works.
    planFault(world, { path, method: 'GET', kind: 'slow', delayMs: 0 });
    // The next two reads fail after the one that is let through, so the app cannot find out
    // whether its report arrived and has to say so.
    planFault(world, { path, method: 'GET', kind: 'drop', next: 2 });
    await report(operator, first, 'WALLET-1');
    await operator.sees(/^Not confirmed/);
    await operator.press('Report transfer · awaiting receipt');
    await operator.sees('Reported; awaiting actual recipient receipt.');
    // The transfer was reported twice, but the server must hold it once.
    assert.equal(issued()?.transfers.length, 1);

    const store = await operator.another();
    await store.startSignedIn('merchant');
    await store.press('Open settlements');
    await store.press('30d');
    await store.press(`Open statement ${displayFinancialReference(week, 'ST')}`);
    await confirm(store, first, 'WALLET-1');
    await store.sees(new RegExp(`${pounds(due - first)}\\D*SYP`));

    await operator.lookAway();
    await operator.sees('Recipient confirmed manually');
    await operator.sees(new RegExp(`${pounds(due - first)}\\D*SYP`));
    await report(operator, due - first, 'WALLET-2');
    await operator.sees('Reported; awaiting actual recipient receipt.');

    await store.lookAway();
    await confirm(store, due - first, 'WALLET-2');
    await store.sees('Settled');
    await operator.lookAway();
    // Nothing is left to report.
    await operator.page.getByText('Report an external transfer').waitFor({ state: 'hidden' });
    // Compared in minor units, so a rounding error between the two parts would show.
    assert.equal(issued()?.confirmed, due);
  },
};

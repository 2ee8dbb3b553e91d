/*
 * Takes an operator through creating a batch of a driver's cash and confirming its receipt, and
 * compares the screens with the batches in the server's cash network. Both journeys count the
 * batches before they create one and then look for the new one at the end of the list, so they
 * rely on new batches being appended. The first is about the PIN and the amount, the second about
 * a creation whose answer never arrives.
 */
import assert from 'node:assert/strict';
import { planFault } from '../sandbox/server/faults.ts';
import type { Journeys, Phone } from './phone.ts';

async function openCash(phone: Phone): Promise<void> {
  await phone.startSignedIn('tenant');
  await phone.press(/^COD Network/);
  await phone.sees('Cash currently in custody');
}

async function choose(phone: Phone, label: string, option: string): Promise<void> {
  // The name is matched up to the colon, whatever value follows it. The label goes into the
  // pattern unescaped, so it must not contain special characters.
  await phone.control(new RegExp(`^${label}: `)).click();
  await phone.press(option);
}

export const journeys: Journeys = {
  'a driver hands over cash: the PIN stays visible until it is needed, and a wrong PIN changes nothing': async (
    phone,
  ) => {
    const network = phone.server.world.cashNetworks.get('tenant-damascus');
    const batches = network?.batches.length ?? 0;
    await openCash(phone);
    await phone.press('Create cash remittance batch');
    await choose(phone, 'Driver', 'Omar Jaber');
    await choose(phone, 'Receiving point', 'مكتب المزة');
    await phone.press('Create batch');
    await phone.sees('Handover PIN');
    // The earlier count is the index of the new batch: after 3 batches it is number 3, counted
    // from zero. If the network is missing, this is undefined and the next line fails.
    const batch = network?.batches[batches];
    assert(batch);

    // The user switches to another app, and has no network when they return.
    await phone.loseNetwork();
    await phone.lookAway();
    await phone.sees(batch.pin);
    await phone.findNetwork();
    await phone.press('Done');

    await phone.press(`Confirm receipt ${batch.id}`);
    await phone.field('Actual amount received · SYP').fill('2528000');
    // Makes sure that the PIN is wrong: 111111, unless the batch happens to have that one.
    await phone.field('Six-digit handover PIN').fill(batch.pin === '111111' ? '222222' : '111111');
    await phone.press('I confirm actual receipt');
    await phone.sees('The handover PIN or token is invalid. Ask the driver to check it.');
    assert.equal(batch.status, 'AWAITING_RECEIVER');
    // Just the PIN is entered again, so the amount has to survive the refusal in the form.
    await phone.field('Six-digit handover PIN').fill(batch.pin);
    await phone.press('I confirm actual receipt');
    await phone.sees('Receipt recorded. Driver confirmation remains required.');
    // Amounts are stored in hundredths, so the 2528000 typed above becomes 252800000.
    assert.equal(batch.actualMinor, 2_528_000_00);
  },

  'a cash batch is created once although the answer is lost, and cannot be changed before the app knows that': async (
    phone,
  ) => {
    const { world } = phone.server;
    const network = world.cashNetworks.get('tenant-damascus');
    const batches = network?.batches.length ?? 0;
    await openCash(phone);
    await phone.press('Create cash remittance batch');
    await choose(phone, 'Driver', 'Omar Jaber');
    await choose(phone, 'Receiving point', 'الحساب البنكي');
    // The app is left with the form half filled, and the driver and the receiving point are not
    // chosen again afterwards.
    await phone.lookAway();
    await phone.field('Transfer / receipt reference (required for bank and wallet)').fill('TR-884');
    planFault(world, { path: '/api/tenant/cod/remittance-batches', method: 'POST', kind: 'dropAnswer' });
    await phone.press('Create batch');
    await phone.sees('Refresh and check the recorded outcome before retrying any financial action.');
    // A second batch can't be started while the outcome of the first is unknown.
    assert(await phone.control('Create cash remittance batch').isDisabled());
    await phone.press('Refresh recorded status');
    await phone.press('View batches');
    await phone.sees('Omar Jaber');
    // One more batch than before, and the reference below shows that it came from this form.
    assert.equal(network?.batches.length, batches + 1);
    assert.equal(network?.batches.at(-1)?.receiptReference, 'TR-884');
  },
};

import assert from 'node:assert/strict';
import { sendCommand } from '../sandbox/devices/tablets.ts';
import { planFault } from '../sandbox/server/faults.ts';
import type { Journeys, Phone } from './phone.ts';

/** Seconds after which a tablet has asked for its operator's commands again. */
const A_MINUTE = 61;

async function issueCode(operator: Phone): Promise<string> {
  await operator.start({ link: '/devices' });
  await operator.press('New activation code');
  await operator.press('Yasmin al-Sham');
  await operator.press('Generate code');
  const code = await operator.page.getByText(/NDV-\w{4}-\w{4}/).textContent();
  await operator.press('Close');
  return code?.match(/NDV-\w{4}-\w{4}/)?.[0] ?? '';
}

async function activate(tablet: Phone, code: string): Promise<void> {
  await tablet.field('Activation code').fill(code);
  await tablet.press('Activate this device');
  await tablet.sees('The device was enrolled successfully.');
}

export const journeys: Journeys = {
  'an operator lends a store a tablet, loses it, and gives it back to the store': async (operator) => {
    const { world } = operator.server;
    await operator.startSignedIn('tenant');
    const tablet = await operator.another();
    await tablet.startSignedIn('merchant');
    await tablet.openTab('Profile');
    await tablet.openTab('Manage');
    await tablet.press(/^Merchant device setup/);
    await activate(tablet, await issueCode(operator));
    const [device] = world.tablets.devices;
    assert(device);

    // With both commands at once, the app has to restart only after the merchant was signed out.
    for (const order of ['RESTART_APP', 'FORCE_LOGOUT'] as const) sendCommand(device, order);
    const restarted = tablet.page.waitForEvent('load');
    await tablet.letPass(A_MINUTE);
    await restarted;
    await tablet.sees('Choose Your Role');
    assert.equal(device.accountId, null);

    // On a blocked tablet, signing in again does not help: the merchant is signed out at once.
    device.status = 'DISABLED';
    await Promise.all([tablet.page.waitForResponse('**/api/auth/logout'), tablet.signIn('merchant')]);
    await tablet.sees('You have been signed out');
    await tablet.press('OK');
    device.status = 'ACTIVE';
    await tablet.signIn('merchant');
    await tablet.seesWorkspace('merchant');
    device.status = 'STOLEN';
    await tablet.letPass(A_MINUTE);
    await tablet.sees('Device access locked');
    await tablet.loseNetwork();
    await tablet.start();
    await tablet.sees('Device access locked');
    await tablet.findNetwork();

    sendCommand(device, 'RESET_ACTIVATION');
    await tablet.letPass(A_MINUTE);
    const code = await issueCode(operator);
    await tablet.field('Activation code').fill(code);
    await tablet.letPass(A_MINUTE);
    assert.equal(await tablet.field('Activation code').inputValue(), code);
    await activate(tablet, code);
    await tablet.press('Continue to merchant sign in');
    await tablet.field('Email').fill('merchant@devid.example');
  },

  'a tablet is blocked until its app is updated, whichever user is signed in': async (operator) => {
    const { world } = operator.server;
    await operator.startSignedIn('tenant');
    const code = await issueCode(operator);
    const tablet = await operator.another();
    await tablet.start({ language: 'en', link: '/device-setup' });
    await activate(tablet, code);
    const [device] = world.tablets.devices;
    assert(device);

    // The setup screen still says that the tablet is active when the operator resets the activation. This happens
    // twice.
    for (let times = 0; times < 2; times += 1) {
      sendCommand(device, 'RESET_ACTIVATION');
      await tablet.letPass(A_MINUTE);
      await activate(tablet, await issueCode(operator));
    }

    device.minimumVersion = '99.0.0';
    await tablet.letPass(A_MINUTE);
    await tablet.sees('NOLTO Devid update required');
    planFault(world, { path: '/api/merchant/devices/me', kind: 'drop' });
    await tablet.press('Check again');
    await tablet.sees('Device requirements could not be verified. Restrictions remain in place. Please try again.');
    device.minimumVersion = null;
    await tablet.press('Check again');
    await tablet.press('Merchant device setup');
    await tablet.sees('Administrative kiosk exit');
  },
};

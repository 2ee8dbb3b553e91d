/*
 * Follows applications through their review, from the applicant's side and the operator's. In one
 * journey two phones share a server and take turns: what one does becomes visible to the other
 * after a refresh or a notification. In the other, a colleague's decision is made directly in the
 * sandbox while the operator's form is open. The final checks read the application in the
 * sandbox's world.
 */
import assert from 'node:assert/strict';
import { reject } from '../sandbox/accounts/applicationReview.ts';
import { planFault } from '../sandbox/server/faults.ts';
import type { Journeys, Phone } from './phone.ts';

/**
 * Gives the object that the world holds, not a copy, so a test can fetch it once at the start and
 * still see later decisions in it. Without an application for the account the test stops here.
 */
function applicationOf(phone: Phone, accountId: string) {
  const application = phone.server.world.applications.find((one) => one.accountId === accountId);
  assert(application);
  return application;
}

/** Waits until a message of another user is on the screen. The field in which it was typed does not count. */
async function reads(phone: Phone, text: string): Promise<void> {
  // `and` keeps the elements that have the text and are no text area. `first` is needed because
  // Playwright refuses to wait for a locator that matches several elements.
  await phone.page.getByText(text).and(phone.page.locator(':not(textarea)')).first().waitFor();
}

export const journeys: Journeys = {
  'an operator asks a new driver for a better picture and approves the application, and the driver starts to work':
    async (phone) => {
      const application = applicationOf(phone, 'driver-applicant');
      await phone.start({ language: 'en' });
      await phone.signIn('driver', { account: 'driver-applicant' });
      await phone.sees('Your application is under review');

      // Both phones talk to the same server, so a fault planned through `phone` also hits the
      // operator's requests.
      const operator = await phone.another();
      await operator.startSignedIn('tenant');
      await operator.press(/^Driver requests/);
      await operator.press('Under review · 1');
      await operator.press(/^طارق عيسى/);
      for (const document of ['Identity document', 'Vehicle plate']) {
        await operator.press(`Accept document: ${document}`);
        // The button turns disabled once the document is accepted. Waiting for that keeps the next
        // decision from overlapping with this one.
        await operator.page.getByRole('button', { name: `Accept document: ${document}`, disabled: true }).waitFor();
      }
      // The answer gets lost although the server has carried out the request. The document must be requested only once.
      planFault(phone.server.world, { path: '/api/applications/documents/review', kind: 'dropAnswer' });
      await operator.field('Explain the requested correction: Driving license').fill('The number is cut off.');
      await operator.press('Request replacement: Driving license');
      await reads(operator, 'The number is cut off.');

      await phone.press('Refresh status');
      await reads(phone, 'The number is cut off.');
      await phone.attachPictures('Upload / replace: Driving license');
      await phone.sees('Replaced or revoked file');

      // The operator is notified of the new picture, and the notification leads back to the application.
      await operator.page.getByText('A document that you asked for has come').first().waitFor();
      await operator.lookAway();
      await operator.sees('Replaced or revoked document');
      await operator.press('Preview: Driving license');
      await operator.press('Close');
      await operator.press('Accept document: Driving license');
      await operator.press('Employee');
      await operator.field('Payout rule').fill('70');
      await operator.press('Approve');
      await operator.sees(/^The application was approved: /);
      await operator.press('Approved · 1');
      await operator.sees('طارق عيسى');
      // `application` was fetched before the review began, and shows the status that the server
      // has given it since.
      assert.equal(application.status, 'APPROVED');

      await phone.press('Refresh status');
      await phone.sees('Your application has been approved. Enter your password once to start working.');
    },

  'two colleagues decide about the same store, and the slower one is told and changes nothing': async (phone) => {
    const application = applicationOf(phone, 'merchant-applicant');
    await phone.startSignedIn('tenant');
    await phone.press(/^Merchant requests/);
    await phone.press(/^حلويات الشام/);
    await phone.press('Start review');
    await phone.sees('Review started');
    await phone.field('Reason').fill('The papers are of another shop.');
    // The colleague decides after the form has been opened and filled in, so the phone still shows
    // a review in progress when `Reject` is pressed.
    reject(phone.server.world, application, 'Closed down.');
    await phone.press('Reject');
    await phone.sees('This has changed meanwhile. Look at it, then try again.');
    await phone.press('OK');
    await reads(phone, 'Closed down.');
    // A single `REJECTED` at the end shows that the late press added no step. `UNDER_REVIEW` comes
    // from this operator's own `Start review`.
    assert.deepEqual(
      application.history.map(({ status }) => status),
      ['SUBMITTED', 'UNDER_REVIEW', 'REJECTED'],
    );
  },
};

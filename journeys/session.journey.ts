/*
 * Follows a session through lost networks, long pauses, odd answers and a change of user, and
 * checks that the app neither loses what was typed nor shows one user's data to the next. A
 * journey signs in first, then disturbs the network, the sessions of the sandbox world or the next
 * answer, and brings the app back to the front, which makes it verify the session. The
 * verification screen is the state between signed in and signed out: it appears while the server's
 * view is unknown.
 */
import assert from 'node:assert/strict';
import { planFault } from '../sandbox/server/faults.ts';
import type { Journeys } from './phone.ts';

const unverified = 'Session verification unavailable';

export const journeys: Journeys = {
  'a merchant opens the app again without a network, and it recovers by itself': async (phone) => {
    await phone.startSignedIn('merchant');
    await phone.start();
    await phone.seesWorkspace('merchant');

    await phone.loseNetwork();
    await phone.start();
    await phone.sees(unverified);
    await phone.findNetwork();
    await phone.seesWorkspace('merchant');
  },

  'a tenant comes back to the app, and the server does not confirm the session at once': async (phone) => {
    await phone.startSignedIn('tenant');
    // A status of 200 with an empty body neither confirms the session nor ends it. The app has to
    // offer another try instead of signing the tenant out.
    planFault(phone.server.world, { path: '/api/auth/refresh', kind: 'refuse', status: 200, body: {} });
    await phone.lookAway();
    await phone.sees(unverified);
    await phone.press('Verify again');
    await phone.seesWorkspace('tenant');
  },

  'a customer chooses a pizza in a dead spot, and orders it after a long pause': async (phone) => {
    const { world } = phone.server;
    await phone.startSignedIn('customer');
    await phone.field('Search stores or categories...').fill('pizza');
    await phone.field('Search stores or categories...').press('Enter');
    await phone.field('Search for a store or category').waitFor();
    await phone.press(/^Firewood Pizza/);
    await phone.press('Pizza Margherita');
    await phone.press(/^Large/);

    await phone.loseNetwork();
    await phone.lookAway();
    await phone.sees(unverified);
    await phone.findNetwork();
    await phone.press('Verify again');
    // The verification screen covered the product in the meantime, yet the size chosen before has
    // to be selected still.
    assert(await phone.control(/^Large/).isChecked());

    // The server forgets the access tokens but keeps the sessions, so the app must renew its token
    // before it can add the product.
    for (const { accessTokens } of world.sessions) accessTokens.clear();
    await phone.letPass(20 * 60);
    world.received = [];
    await phone.press(/^Thin/);
    await phone.press('Add product');
    await phone.sees('Added to cart');
    // No request may have been refused on the way, so renewing only after a refusal would fail
    // here. A request recorded without a status counts as 0 and passes.
    assert.deepEqual(
      world.received.filter(({ status = 0 }) => status >= 400),
      [],
    );
    assert.equal(world.received.filter(({ path }) => path === '/api/customer/cart/items').length, 1);
  },

  'an operator looks up the next price in another app, and finds all that was typed': async (phone) => {
    await phone.startSignedIn('tenant');
    await phone.start({ link: '/pricing' });
    const typed = [phone.field('Value (SYP) Customer delivery fee'), phone.field('Base fee (SYP)')];
    for (const field of typed) await field.fill('7500');

    // Both waits begin before the app leaves the front, because the answers may arrive before
    // lookAway returns.
    const readAgain = ['pricing-settings', 'delivery-pricing?*'].map((name) =>
      phone.page.waitForResponse(`**/api/tenant/${name}`),
    );
    await phone.lookAway(() => phone.letPass(20 * 60));
    // The bodies have to be complete before the fields are checked, since it is this fresh data
    // that could overwrite the typed values.
    for (const answer of await Promise.all(readAgain)) await answer.finished();
    await phone.press('Review changes');
    await phone.sees('Review before saving');
    for (const field of typed) assert.equal(await field.inputValue(), '7500');
  },

  'a driver comes back to the app after the session was ended elsewhere': async (phone) => {
    await phone.startSignedIn('driver');
    // Here the server no longer knows the session at all, so the app returns to the choice of role
    // and not to the verification screen.
    phone.server.world.sessions = [];
    await phone.lookAway();
    await phone.sees('Choose Your Role');
  },

  'two people use one phone, and the first signs out without a network': async (phone) => {
    const { world } = phone.server;
    await phone.startSignedIn('support');
    const [session] = world.sessions;
    const first = world.accounts.find(({ id }) => id === session?.accountId);
    assert(session?.refresh && first);

    await phone.openTab('Profile');
    await phone.signOutWithoutNetwork();

    world.received = [];
    const [revocation] = await Promise.all([phone.page.waitForRequest('**/api/auth/logout'), phone.signIn('merchant')]);
    await phone.seesWorkspace('merchant');
    assert.equal(revocation.postDataJSON().refreshToken, session.refresh.token);
    // The sign-out that could not be sent earlier has to reach the server before the next person's
    // sign-in, with the refresh token of the first session.
    assert.deepEqual(world.received.slice(0, 2), [
      { method: 'POST', path: '/api/auth/logout', status: 200 },
      { method: 'POST', path: '/api/auth/login', status: 200 },
    ]);
    // All stored values are joined into one text, so a trace of the first person is found under
    // whatever key it was kept.
    const kept = await phone.page.evaluate(() => Object.values(localStorage).join());
    assert.deepEqual([kept.includes(first.email), kept.includes(first.name)], [false, false]);
  },

  'an applicant is held on the pending screen, whatever is opened': async (phone) => {
    const held = 'Your application is under review';
    await phone.start({ language: 'en' });
    await phone.signIn('merchant', { account: 'merchant-applicant' });
    await phone.sees(held);
    for (const link of ['/', '/role-select']) {
      await phone.start({ link });
      await phone.sees(held);
    }
  },

  'a merchant opens a link into the workspace of another role': async (phone) => {
    await phone.startSignedIn('merchant');
    await phone.start({ link: '/support' });
    await phone.seesWorkspace('merchant');
  },
};

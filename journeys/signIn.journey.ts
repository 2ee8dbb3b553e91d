/*
 * Signs users in on every portal and checks what happens when the password is wrong, the answer is
 * damaged or redirected, or the button is pressed twice. The journeys for the portals are
 * generated from a list and merged with the ones written out below. Failures are prepared before
 * the attempt, as planned faults or as a route on the page. After a refusal the same form is
 * usually used again, so the tests also cover what it still contains.
 */
import assert from 'node:assert/strict';
import { PASSWORD } from '../sandbox/accounts/accounts.ts';
import { type Fault, planFault } from '../sandbox/server/faults.ts';
import { type Journeys, portals } from './phone.ts';

const refusal = 'Unable to sign in. Check your credentials and try again.';

/**
 * Makes one journey for each portal, opened at a host name that begins with the portal's name.
 */
const inArabic: Journeys = Object.fromEntries(
  portals.map((portal) => [
    `${portal}: signs in, in Arabic`,
    async (phone) => {
      await phone.start({ language: 'ar', link: `http://${portal}.localhost:${phone.server.port}` });
      await phone.signIn(portal);
      await phone.seesWorkspace(portal);
      assert.match(await phone.page.title(), new RegExp(`^${portal} `, 'i'));
    },
  ]),
);

/**
 * Answers that must not count as a sign-in: a web page instead of data, with and without a status
 * of 200, a user with nothing but a role, and a full user whose only token is an access token.
 */
const nonsense: Pick<Fault, 'kind' | 'status' | 'body'>[] = [
  { kind: 'html' },
  { kind: 'html', status: 200 },
  { kind: 'refuse', status: 200, body: { user: { role: 'SUPPORT' } } },
  {
    kind: 'refuse',
    status: 200,
    body: { user: { id: 'x', role: 'MERCHANT', isActive: true, approvalStatus: 'APPROVED' }, accessToken: 'x' },
  },
];

export const journeys: Journeys = {
  ...inArabic,

  'a new phone starts in Arabic, and the user switches it to English': async (phone) => {
    await phone.start();
    await phone.sees('اختر دورك');
    assert.equal(await phone.language(), 'ar');

    await phone.press('English');
    await phone.sees('Choose Your Role');
    assert.equal(await phone.language(), 'en');
    await phone.signIn('customer');
    await phone.seesWorkspace('customer');
  },

  'the app is closed while it restarts in another language': async (phone) => {
    await phone.start({ language: 'ar' });
    await phone.sees('اختر دورك');
    // The app is started again as soon as its page navigates, so the chosen language must have
    // been stored before that.
    await Promise.all([phone.page.waitForEvent('framenavigated'), phone.press('English')]);
    await phone.start();
    await phone.sees('Choose Your Role');
  },

  'superadmin: signs in through the link, from the keyboard': async (phone) => {
    await phone.start({ language: 'en' });
    await phone.press('Super Admin sign in');
    await phone.field('Email').fill('superadmin@devid.example');
    await phone.field('Password').fill(PASSWORD);
    await phone.field('Password').press('Enter');
    await phone.sees('Financial control');
  },

  'a wrong password leaves the form as it was': async (phone) => {
    await phone.start({ language: 'en' });
    await phone.signIn('merchant', { password: 'devid-dem' });
    await phone.sees(refusal);
    assert.equal(await phone.field('Email').inputValue(), 'merchant@devid.example');
    assert.equal(await phone.field('Password').inputValue(), 'devid-dem');

    await phone.field('Password').fill(PASSWORD);
    await phone.press('Sign In');
    await phone.seesWorkspace('merchant');
  },

  'the sign-in is redirected to another server, and the password is not sent there': async (phone) => {
    await phone.start({ language: 'en' });
    const elsewhere = 'http://127.0.0.1:9/api/auth/login';
    // A 307 tells the client to repeat the same POST, body included, at the new location.
    // Following it would hand over the password.
    const answer = { status: 307, headers: { location: elsewhere } };
    await phone.page.route('**/api/auth/login', (route) => route.fulfill(answer));
    const asked: string[] = [];
    phone.page.on('request', (request) => asked.push(request.url()));
    await phone.signIn('merchant');
    await phone.sees(refusal);
    assert(!asked.includes(elsewhere));
  },

  'an impatient person presses "Sign In" twice': async (phone) => {
    await phone.start({ language: 'en' });
    await phone.signIn('driver', { password: 'devid-dem' });
    await phone.sees(refusal);
    // The failed attempt was a request to the same path. Without emptying the list, the count
    // below would be 2.
    phone.server.world.received = [];

    await phone.field('Password').fill(PASSWORD);
    await phone.control('Sign In').dblclick();
    await phone.seesWorkspace('driver');
    assert.equal(phone.server.world.received.filter(({ path }) => path === '/api/auth/login').length, 1);
  },

  'the server gives a damaged answer to the sign-in, and no session is created': async (phone) => {
    // The faults wait in the order of the list, and each attempt uses one.
    for (const answer of nonsense) planFault(phone.server.world, { path: '/api/auth/login', ...answer });
    await phone.start({ language: 'en' });
    await phone.signIn('support');
    await phone.sees(refusal);
    // The first answer was used up by signIn above, so the three others need one press each.
    for (const _ of nonsense.slice(1)) {
      await phone.press('Sign In');
      await phone.sees(refusal);
    }
    // An empty list shows that each damaged answer was really given.
    assert.deepEqual(phone.server.world.faults, []);

    await phone.start();
    await phone.signIn('support');
    await phone.seesWorkspace('support');
  },
};

/*
 * Takes customers, drivers, stores and operators from an empty form to a working account, through
 * lost answers, a restart and an expired token. Form steps are filled by label, applicants add
 * their documents, and the application is then found in the sandbox world by its email. There it
 * is approved by the journey itself or, for the driver, as time passes. The recurring check is
 * that a repeated or interrupted request leaves a single account or application, and that the
 * applicant can sign in at the end.
 */
import assert from 'node:assert/strict';
import { PASSWORD } from '../sandbox/accounts/accounts.ts';
import { approve } from '../sandbox/accounts/applicationReview.ts';
import { planFault } from '../sandbox/server/faults.ts';
import { fillBasket, openCheckout } from './arrange.ts';
import type { Journeys, Phone } from './phone.ts';

const unknown =
  'We could not confirm whether your account was created. Try signing in or use Forgot Password before submitting again.';
const SIGN_UP = '/api/auth/customer/signup';

/**
 * Fills the fields one after another in the order of the keys, each key being the label of a
 * field. All of them have to be on the current step of the form.
 */
async function fillIn(phone: Phone, texts: Record<string, string>): Promise<void> {
  for (const [label, text] of Object.entries(texts)) await phone.field(label).fill(text);
}

/**
 * The name of such a field starts with its label and a colon, so "Operating zone" is found by
 * /^Operating zone: /. The label goes into the pattern unescaped and must not contain special
 * characters.
 */
async function choose(phone: Phone, field: string, entry: string): Promise<void> {
  await phone.press(new RegExp(`^${field}: `));
  await phone.press(entry);
}

/** Selects a city from the national directory. */
async function chooseCity(phone: Phone, name: string): Promise<void> {
  await phone.press(/^City: /);
  await phone.field('Search places').fill(name);
  // The word after the name tells the city from other places that are called the same: for "Duma"
  // the entry has to begin with "Duma · City".
  await phone.press(new RegExp(`^${name} · City`));
  await phone.press(`Choose ${name}`);
  // The caller goes on to fill the form, so the search has to be closed first.
  await phone.field('Search places').waitFor({ state: 'hidden' });
}

const password = 'a very long password';
/**
 * The keys are the labels of the first form step, which lets fillIn take the object as it is. The
 * driver, the store and the operator all use it, and the rejected driver overrides some entries.
 */
const person = {
  'First name': 'Karam',
  Email: 'karam@example.com',
  Phone: '0944 300 200',
  Password: password,
  'Confirm password': password,
};

export const journeys: Journeys = {
  'a new customer signs up, the answer is lost, and signing in and ordering work': async (phone) => {
    const { world } = phone.server;
    await phone.start({ language: 'en' });
    await phone.press('Customer');
    await phone.press('Next');
    await phone.press('Create Account');
    await fillIn(phone, { 'Full name': 'Rasha Nahhas', Email: 'rasha@example.com', Password: 'pomegranate' });
    await fillIn(phone, { 'Confirm password': 'pomegranate', City: 'Damascus', 'Street address': 'Al-Hamra 7' });

    // Before it creates the account, the app asks whether any store delivers to the address.
    planFault(world, { path: `${SIGN_UP}/preview`, kind: 'slow', delayMs: 10 });
    // The account is created but the app does not learn of it. Signing in with the same password
    // below proves that it exists.
    planFault(world, { path: SIGN_UP, kind: 'dropAnswer' });
    await phone.press('Create account');
    await phone.sees(unknown);
    await phone.press('OK');
    // The email is carried over to the sign-in form, while the password has to be typed again.
    assert.equal(await phone.field('Email').inputValue(), 'rasha@example.com');
    await phone.field('Password').fill('pomegranate');
    await phone.press('Sign In');
    await phone.seesWorkspace('customer');

    // She has named neither a district nor a position.
    await phone.press(/^Your address has no delivery area/);
    await phone.press('Select delivery area');
    await phone.press('Shaalan');
    await phone.press('Save and continue');
    await phone.control('Save and continue').waitFor({ state: 'hidden' });

    const account = world.accounts.find(({ email }) => email === 'rasha@example.com');
    assert(account?.customerId);
    fillBasket(phone, 'store-yasmin', account.customerId);
    await openCheckout(phone);
    await phone.press('Place cash-on-delivery order');
    await phone.page.waitForURL('**/order-tracking/*');
    // The customer is new, so the one order found is the one just placed.
    assert.equal(world.orders.filter(({ customerId }) => customerId === account.customerId).length, 1);
  },

  'a driver applies, replaces a picture when asked to, and is approved': async (phone) => {
    const { world } = phone.server;
    await phone.start({ language: 'en', link: '/signup/driver' });
    await fillIn(phone, person);
    await phone.press('Next');
    await chooseCity(phone, 'Damascus');
    await choose(phone, 'Operating zone', 'Mezzeh');
    await fillIn(phone, { 'Street address': 'West Villas 3' });
    await phone.press('Next');
    await fillIn(phone, { 'Driving licence number': 'DM-4410', 'Plate number': '482915' });
    await phone.press('Next');
    for (const document of ['Driving licence', 'Identity document', 'Vehicle plate document']) {
      await phone.attachPictures(`Upload document: ${document}`);
      // Waits until the upload is done before the next one starts, so each document is known to
      // have arrived.
      await phone.control(`Replace document: ${document}`).waitFor();
    }
    await phone.press('Next');
    planFault(world, { path: '/api/driver/signup/submit', kind: 'dropAnswer' });
    await phone.press('Submit application');
    await phone.sees('Your application is under review');
    // The answer to the submission was lost, yet the app shows the review screen and the server
    // holds one application, not two.
    assert.equal(world.applications.filter(({ details }) => details.email === 'karam@example.com').length, 1);

    // Nothing in this journey calls approve. The request for a better picture and, later, the
    // approval come from the sandbox as the clock moves on.
    await phone.letPass(12 * 60);
    await phone.press('Sign in');
    await fillIn(phone, { Email: 'karam@example.com', Password: password });
    await phone.press('Sign In');
    await phone.page.getByText('The picture is blurred.').waitFor();
    await phone.attachPictures('Upload / replace: Driving license');
    await phone.sees('Replaced or revoked file');

    await phone.letPass(6 * 60);
    await phone.press('Refresh status');
    await phone.sees('Your application has been approved. Enter your password once to start working.');
    await phone.field('Password').fill(password);
    await phone.press('Sign In');
    await phone.seesWorkspace('driver');
  },

  'a store applies, its phone ends the app between two documents, and nothing has to be typed again': async (phone) => {
    const { world } = phone.server;
    await phone.start({ language: 'en', link: '/signup/merchant' });
    await fillIn(phone, person);
    await phone.press('Next');
    await phone.press('Restaurants');
    await phone.press('Grill');
    await fillIn(phone, { 'Legal business name': 'Barada Kitchen', 'Business contact phone': '011 222 3344' });
    await phone.press('Next');
    // The first operator of the city is let in while the store is applying.
    planFault(world, { path: '/api/registration/options', kind: 'refuse', status: 200, body: [] });
    await chooseCity(phone, 'Duma');
    await phone.sees('No tenant currently serves this area.');
    // The empty list was planned for one read only. Within these 30 seconds the app has to ask
    // again by itself, as the city is not chosen a second time before the operators are ticked.
    await phone.letPass(30);
    await fillIn(phone, { 'Street address': 'Main Street 1' });
    for (const tenant of ['Homs Express', 'Damascus Delivery']) {
      await phone.page.getByRole('checkbox', { name: tenant }).click();
    }
    await phone.press('Next');
    await phone.press('Next');
    // The upload arrives but its answer is lost. The button must still change to "Replace", so the
    // app has to recover without the user.
    planFault(world, { path: '/api/applications/documents', kind: 'dropAnswer' });
    await phone.attachPictures('Upload document: Business registration');
    await phone.control('Replace document: Business registration').waitFor();

    await phone.start({ link: '/signup/merchant' });
    await phone.press('Go on with it');
    // Only the two passwords are typed after the restart. The other fields are left alone, so they
    // have to come from the kept draft.
    await fillIn(phone, { Password: password, 'Confirm password': password });
    // Passes the four steps before the documents. A required text that was lost would hold the
    // form back on its step.
    for (let step = 1; step <= 4; step += 1) await phone.press('Next');
    // The first document was uploaded before the restart and has to be there still, so only the
    // second one is added.
    await phone.control('Replace document: Business registration').waitFor();
    await phone.attachPictures('Upload document: Owner identity');
    await phone.press('Submit application');
    await phone.sees('Your application is under review');

    const [application, ...others] = world.applications.filter(({ details }) => details.email === person.Email);
    assert(application && others.length === 0);
    // Two operators were ticked, but the application belongs to one tenant at a time.
    assert.equal(application.tenantId, 'tenant-homs');
    approve(world, application);
    await phone.press('Sign in');
    await fillIn(phone, { Email: person.Email, Password: password });
    await phone.press('Sign In');
    await phone.seesWorkspace('merchant');
  },

  'an operator applies for zones of a city, and opens its console': async (phone) => {
    const { world } = phone.server;
    await phone.start({ language: 'en', link: '/signup/tenant' });
    await fillIn(phone, person);
    await phone.press('Next');
    await fillIn(phone, { 'Organization name': 'Barada Couriers' });
    await phone.press('Next');
    await chooseCity(phone, 'Damascus');
    await fillIn(phone, { 'Street address': 'Al-Jalaa 4' });
    await phone.press('Next');
    await phone.page.getByRole('checkbox', { name: 'Malki' }).click();
    await phone.press('Next');
    await phone.press('Next');
    for (const document of ['Company registration', 'Representative identity']) {
      await phone.attachPictures(`Upload document: ${document}`);
      await phone.control(`Replace document: ${document}`).waitFor();
    }
    const application = world.applications.find(({ details }) => details.email === person.Email);
    assert(application);
    // The draft has been on the phone for so long that its token has expired.
    application.token = 'run out';
    // The server no longer accepts the token, so this attempt fails. The second press has to
    // succeed with the same draft, which means the app must have obtained a valid token in
    // between.
    await phone.press('Submit application');
    await phone.sees('Registration could not be completed. Please try again.');
    await phone.press('Submit application');
    await phone.sees('Your account request is under review');

    approve(world, application);
    await phone.press('Sign in');
    await fillIn(phone, { Email: person.Email, Password: password });
    await phone.press('Sign In');
    await phone.seesWorkspace('tenant');
  },

  'a rejected driver applies again, and the earlier application does not change': async (phone) => {
    const { world } = phone.server;
    await phone.start({ language: 'en' });
    await phone.signIn('driver', { account: 'driver-rejected' });
    await phone.sees('Application rejected');
    planFault(world, { path: '/api/applications/reapply', kind: 'dropAnswer' });
    // The answer is lost and the button is clicked twice, but only one draft may come of it. The
    // list of applications at the end shows this.
    await phone.control('Apply again').dblclick();
    await phone.sees('Draft: not yet submitted');
    // The read after an upload may be refused. That is no refusal of the upload.
    planFault(world, { path: '/api/applications/me', kind: 'refuse', status: 429 });
    await phone.attachPictures('Upload / replace: Driving license');
    await phone.sees("Uploaded. To send your application, choose 'Continue registration'.");
    // Why the last application was rejected: that is what to correct.
    await phone.sees('الصور غير واضحة، والاسم لا يطابق الوثائق.');

    await phone.press('Continue registration');
    // Spread after person, so these passwords replace the ones there. The email is overridden as
    // well, because the new application has to belong to the existing account.
    const again = { Password: PASSWORD, 'Confirm password': PASSWORD };
    await fillIn(phone, { ...person, ...again, Email: 'driver-rejected@devid.example' });
    await phone.press('Next');
    await phone.sees('Syria');
    const own = world.applications.filter(({ accountId }) => accountId === 'driver-rejected');
    // The rejected application keeps its status and its three documents. The draft holds just the
    // picture uploaded above, so nothing was moved or copied between them.
    assert.deepEqual(
      own.map(({ status, documents }) => [status, documents.length]),
      [
        ['REJECTED', 3],
        ['DRAFT', 1],
      ],
    );
  },
};

/*
 * Walks through the ways in which a customer finds a store: by search, offer, category and the
 * back button. Several journeys break the network or a request first and expect the app to
 * recover. Absence is checked with `count`, which answers at once, so each such check follows a
 * wait for something that must be on the same screen.
 */
import assert from 'node:assert/strict';
import { planFault } from '../sandbox/server/faults.ts';
import type { Journeys, Phone } from './phone.ts';

const searchOfExplore = 'Search for a store or category';

/**
 * Needs the start screen to be open. The wait for the other search field shows that Explore has
 * taken over; empty words open it without a search.
 */
async function searchFromHome(phone: Phone, words: string): Promise<void> {
  const search = phone.field('Search stores or categories...');
  await search.fill(words);
  await search.press('Enter');
  await phone.field(searchOfExplore).waitFor();
}

export const journeys: Journeys = {
  'a hungry customer searches, looks at a store, comes back and searches on': async (phone) => {
    await phone.startSignedIn('customer');
    await searchFromHome(phone, 'pizza');
    await phone.press(/^Firewood Pizza/);
    await phone.sees('Pizza Margherita');

    await phone.press('Back');
    await phone.control(/^Firewood Pizza/).waitFor();
    const search = phone.field(searchOfExplore);
    // Coming back from a store must keep the word that was searched for.
    assert.equal(await search.inputValue(), 'pizza');

    await search.fill('burger');
    await phone.sees('No matching stores right now');
    await phone.openTab('Home');
    await searchFromHome(phone, 'pizza');
    await phone.control(/^Firewood Pizza/).waitFor();
    // The new search has to replace the "burger" that was left in Explore. A locator looks up its
    // element at each use, so `search` still works after the visit to the start screen.
    assert.equal(await search.inputValue(), 'pizza');
  },

  'explore opens without a network, and loads its list once the network is back': async (phone) => {
    await phone.startSignedIn('customer');
    await phone.loseNetwork();
    await searchFromHome(phone, 'pizza');
    await phone.sees('Unable to load stores');
    await phone.findNetwork();
    // Nothing is pressed here: the list has to load by itself as time goes on.
    await phone.letPass(30);
    await phone.control(/^Firewood Pizza/).waitFor();
  },

  'an offer leads to its store, and ends while it is on view': async (phone) => {
    await phone.startSignedIn('customer');
    const card = phone.control('Yasmin al-Sham, 20% OFF');
    // The card moves all the time, so Playwright must not wait until it stands still.
    await card.click({ force: true });
    await phone.sees('Damascus lunch');
    await phone.sees('Aleppo kebab');

    await phone.press('Back');
    // The card must be on view again before the offer's end is moved, or its disappearance would
    // prove nothing.
    await card.waitFor();
    const lunch = phone.server.world.offers.find(({ title }) => title.en === 'Damascus lunch');
    assert(lunch);
    // The end is set slightly ahead, so the offer is still running at this moment and expires
    // during the time that passes next.
    lunch.endsAt = new Date(Date.now() + 3000).toISOString();
    await phone.letPass(60);
    await card.waitFor({ state: 'hidden' });

    await phone.openTab('Offers');
    // Another offer shows that the list has loaded. Before that, a count of 0 would also be true
    // of an empty screen.
    await phone.sees('Early breakfast');
    assert.equal(await phone.control(/^Damascus lunch/).count(), 0);
    await phone.press('Free delivery');
    await phone.sees('Delivery is on us');
    assert.equal(await phone.control(/^Early breakfast/).count(), 0);
  },

  'a customer finds a pharmacy, although the categories did not load at first': async (phone) => {
    const { world } = phone.server;
    // Planned before signing in, so that not even the first loading of the categories succeeds.
    planFault(world, { path: '/api/customer/categories', kind: 'drop', next: 99 });
    await phone.startSignedIn('customer');
    await phone.press('All categories');
    await phone.sees('Unable to load categories');
    world.faults.length = 0;
    // The app may retry by itself before this press, and then the button is gone.
    await phone
      .control('Try again')
      .click({ timeout: 3000 })
      .catch(() => undefined);
    // The capitals check that the search ignores case, as the category is written "Pharmacy".
    await phone.field('Search a category').fill('PHAR');
    await phone.press('Pharmacy, 3 stores');
    await phone.page.getByRole('heading', { name: 'Pharmacy' }).waitFor();
    await phone.press(/^Shifa Pharmacy/);
    await phone.sees('Customer reviews');

    await phone.openTab('Home');
    await searchFromHome(phone, '');
    await phone.press(/^Beauty/);
    await phone.control(/^Rose Water/).waitFor();
    // The pharmacy may only be missing because of the chosen category, so the check waits until a
    // beauty store is listed.
    assert.equal(await phone.control(/^Shifa Pharmacy/).count(), 0);
  },

  'back leads through every screen to where the customer came from': async (phone) => {
    await phone.startSignedIn('customer');
    await phone.openTab('Offers');
    await phone.press(/^Early breakfast/);
    await phone.press(/^Customer reviews/);
    await phone.sees('Store reviews');
    await phone.openTab('Home');
    await phone.press(/^Little Fountain Café, Available/);
    await phone.sees('Customer reviews');

    // The way here was start screen, offers, bakery, its reviews, start screen, café. The steps
    // below undo it one by one, switching between the app's own button and the browser's, so both
    // have to follow the same history, even across tabs.
    await phone.press('Back');
    await phone.seesWorkspace('customer');
    await phone.page.goBack();
    await phone.sees('Store reviews');
    // Two presses within a moment would count as one.
    await phone.letPass(1);
    await phone.press('Back');
    await phone.sees('Qasioun Bakery');
    await phone.letPass(1);
    await phone.press('Back');
    await phone.sees('Available offers');
    await phone.page.goBack();
    await phone.seesWorkspace('customer');
  },
};

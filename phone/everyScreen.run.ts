/*
 * Opens the app's screens one after another by link and collects two kinds of trouble: a request
 * answered with status 400 or above, and a link after which the phone shows something it showed
 * before. The screens come from the route files on disk, so a new route joins by itself, but one
 * with a parameter also needs an entry in `records`. A run for each portal signs in and opens its
 * own workspace; one more run opens what needs no account.
 */
import assert from 'node:assert/strict';
import { globSync } from 'node:fs';
import { join, sep } from 'node:path';
import { portals } from '../journeys/phone.ts';
import { statementsOf } from '../sandbox/finance/statements.ts';
import { invoicesOf } from '../sandbox/finance/tenantBilling.routes.ts';
import type { World } from '../sandbox/server/world.ts';
import { projectRoot } from '../scripts/expo.ts';
import type { Phone, Runs } from './phone.ts';

/** Ids for the screens that show one record. */
const records: Record<string, (world: World) => string | undefined> = {
  '(customer)/central-payment/[collectionId]': () => 'collection-ORD-26010327',
  '(customer)/direct-requests/[id]': ({ directRequests }) =>
    directRequests.find(({ customerId }) => customerId === 'customer-layla')?.id,
  '(customer)/driver/[driverId]/reviews': () => 'driver-yousef',
  '(customer)/order-revision/[orderId]/index': () => 'ORD-26010369',
  '(customer)/order-tracking/[orderId]': () => 'ORD-26010369',
  '(customer)/store/[storeId]/index': () => 'store-yasmin',
  '(customer)/store/[storeId]/reviews': () => 'store-yasmin',
  '(customer)/stores/[collection]': () => 'available',
  '(driver)/financial-transactions/[id]': () => 'transaction-ORD-26010371',
  '(driver)/missions/[id]': () => 'ORD-26010381',
  '(driver)/offers/[id]': () => 'ORD-26010381',
  '(driver)/statement-details/[id]': (world) => preparedStatement(world, 'driver-yousef'),
  '(merchant)/financial-transactions/[id]': () => 'transaction-ORD-26010371',
  '(merchant)/orders/[id]': () => 'ORD-26010369',
  '(merchant)/statement-details/[id]': (world) => preparedStatement(world, 'store-yasmin'),
  '(tenant)/customers/[id]': () => 'customer-layla',
  '(tenant)/direct-requests/[id]': ({ directRequests }) => directRequests[0]?.id,
  '(tenant)/driver-requests/[id]': ({ applications }) =>
    applications.find(({ type }) => type === 'DRIVER_APPLICATION')?.id,
  '(tenant)/drivers/[id]': () => 'driver-yousef',
  '(tenant)/financial-transactions/[id]': () => 'transaction-ORD-26010371',
  '(tenant)/invoices/[id]': (world) => invoicesOf(world, 'tenant-damascus')[0]?.id,
  '(tenant)/merchant-requests/[id]': ({ applications }) =>
    applications.find(({ type }) => type === 'MERCHANT_APPLICATION')?.id,
  '(tenant)/merchants/[id]/edit': () => 'store-yasmin',
  '(tenant)/merchants/[id]/index': () => 'store-yasmin',
  '(tenant)/orders/[id]': () => 'ORD-26010369',
  '(tenant)/pay/[id]': (world) => invoicesOf(world, 'tenant-damascus')[0]?.id,
  'legal/[document]': () => 'privacy-policy',
  '(tenant)/statement-details/[id]': (world) => `${preparedStatement(world, 'store-yasmin')}?kind=merchant`,
};

/** For any other statement, the server refuses to tell how it is paid. */
function preparedStatement(world: World, party: string): string | undefined {
  // Takes the first prepared statement of the party, and gives undefined when there is none.
  return statementsOf(world, party).find(({ isPrepared }) => isPrepared)?.id;
}

/**
 * The match ends with the slash after the workspace, so `exec` gives `(merchant)/` and nothing of
 * the path behind it.
 */
const WORKSPACES = /^(\((customer|merchant|tenant|driver)\)|support|superadmin)\//;
/** Screens outside the workspaces that still need an account. */
const FOR_PARTNERS = 'finance/payout-return';
const FOR_APPLICANTS = '(auth)/pending';

function linkTo(screen: string, world: World): string {
  const path = screen.replace(/\/index$/, '').replace(/\[\w+\]/, () => {
    const record = records[screen]?.(world);
    assert(record, `${screen} needs a record in phone/everyScreen.run.ts.`);
    return record;
  });
  return `nolto-sy:///${path}`;
}

/** Opens each screen by a link. Fails when one does not come up or when the server refuses a request of it. */
async function openAll(phone: Phone, isMeant: (screen: string) => boolean): Promise<void> {
  const { world } = phone.server;
  const screens = globSync('**/*.tsx', { cwd: join(projectRoot, 'src/routes') }).map((file) =>
    file.replace('.tsx', '').replaceAll(sep, '/'),
  );
  // Holds what the phone showed after each link. Two screens that give the same value count as a
  // failure of the second.
  const opened = new Set<unknown>();
  const missed: string[] = [];
  // Skips names with a part that starts with `_` or `+`, such as layouts, which are no screens of
  // their own. Sorting keeps the order of visits the same on each computer.
  for (const screen of screens.sort().filter((name) => isMeant(name) && !/(^|\/)[_+]/.test(name))) {
    // Emptied before each link, so that a refused request is reported under the screen that was
    // just opened.
    world.received = [];
    await phone.openLink(linkTo(screen, world));
    // A request without a status counts as 0, so it is not taken for a refusal.
    const refused = world.received.filter(({ status = 0 }) => status >= 400);
    if (refused.length > 0) missed.push(`${screen}: ${JSON.stringify(refused)}`);
    if (opened.has(phone.screen)) missed.push(`${screen} does not open.`);
    opened.add(phone.screen);
  }
  // Asserted after the loop, so one run reports the trouble of all its screens.
  assert.deepEqual(missed, []);
}

const ofPortals: Runs = Object.fromEntries(
  portals.map((portal) => [
    `${portal}: signs in on a new phone, in Arabic, and opens every screen`,
    async (phone) => {
      await phone.start();
      phone.sees('اختر دورك');
      await phone.signIn(portal);
      // Looks for the portal in the workspace alone: `(tenant)/merchants/[id]/edit` matches as
      // `(tenant)/`, so it is not a screen of the merchant.
      const isOwn = (screen: string) => WORKSPACES.exec(screen)?.[0].includes(portal) ?? false;
      await openAll(phone, (screen) => isOwn(screen) || (portal === 'merchant' && screen === FOR_PARTNERS));
    },
  ]),
);

export const runs: Runs = {
  ...ofPortals,

  'a signed-out user opens every screen that needs no account': async (phone) => {
    await phone.start();
    await openAll(phone, (screen) => !WORKSPACES.test(screen) && ![FOR_PARTNERS, FOR_APPLICANTS].includes(screen));
  },
};

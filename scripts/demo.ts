/*
 * Builds the app for the browser, serves it from a sandbox kept in memory, and prints an address
 * and an e-mail for each of six roles.
 */
import { PASSWORD } from '../sandbox/accounts/accounts.ts';
import { DEMO_PACE, startSandbox } from '../sandbox/server/server.ts';
import { buildForBrowser, webRoot } from './builds.ts';
import { findPort } from './ports.ts';

const free = await findPort(4180);
await buildForBrowser();
const { port, world } = await startSandbox({ port: free, webRoot });
world.pace = DEMO_PACE;

// Each address has cookies of its own, so that one browser can be signed in with all roles at once.
const addresses = ['customer', 'merchant', 'driver', 'tenant', 'support', 'superadmin'].map((role) => {
  const account = world.accounts.find(({ id }) => id === role);
  // The longest address, that of superadmin with a four-digit port, has 32 characters, so a width
  // of 36 keeps the e-mails in one column.
  return `    ${`http://${role}.localhost:${port}`.padEnd(36)} ${account?.email}`;
});

console.log(`
  The app is open, at an address for each role:

${addresses.join('\n')}

  Safari knows none of these addresses, and opens the app at  http://localhost:${port}

  Everybody signs in with the password  ${PASSWORD}

  Open several side by side: an order passes from one to the next. Stores and drivers that nobody plays act by themselves.
  Everything lives in memory and starts afresh with the next run. Ctrl-C ends it.
`);

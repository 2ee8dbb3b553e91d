import { PASSWORD } from '../sandbox/accounts/accounts.ts';
import { startSandbox } from '../sandbox/server/server.ts';
import { buildForBrowser, webRoot } from './webBuild.ts';

await buildForBrowser();
const { url, world } = await startSandbox({ port: 4180, webRoot });

const roles = ['CUSTOMER', 'MERCHANT', 'DRIVER', 'TENANT_ADMIN', 'SUPPORT', 'SUPERADMIN'];
const accounts = roles.map((role) => world.accounts.find((account) => account.role === role));

console.log(`
  The app is open at  ${url}

  Sign in with the password  ${PASSWORD}  as
${accounts.map((account) => `    ${account?.email}`).join('\n')}

  Everything lives in memory and starts afresh with the next run. Ctrl-C ends it.
`);

// `node scripts/run.mjs <name> [arguments]` runs scripts/<name>.ts. It works on any Node from version 20 on, also in a
// fresh clone: it installs missing packages and runs the script on the Node version that the project installs.
import { spawn } from 'node:child_process';
import { existsSync, readFileSync } from 'node:fs';
import { delimiter, dirname, join } from 'node:path';
import { fileURLToPath } from 'node:url';

const root = fileURLToPath(new URL('..', import.meta.url));
const [name, ...rest] = process.argv.slice(2);

// A shell that says `production` would keep the tools from being installed, and from working.
delete process.env.NODE_ENV;

/**
 * Whether the installed packages match package-lock.json. File dates cannot tell, because a new checkout changes them
 * all.
 */
function isInstalled() {
  const packagesOf = (file) => JSON.parse(readFileSync(join(root, file), 'utf8')).packages;
  try {
    const installed = packagesOf('node_modules/.package-lock.json');
    return Object.entries(packagesOf('package-lock.json')).every(
      ([path, { version, optional, devOptional }]) =>
        path === '' || optional || devOptional || installed[path]?.version === version,
    );
  } catch {
    return false;
  }
}

/**
 * Runs a command and resolves to its exit code. Ctrl-C reaches the command directly; this process waits for it to end.
 */
function run(command, args, options) {
  return new Promise((resolve) => {
    const child = spawn(command, args, { cwd: root, stdio: 'inherit', ...options });
    const passOn = (signal) => child.kill(signal);
    process.on('SIGINT', () => {});
    process.on('SIGTERM', passOn);
    process.on('SIGHUP', passOn);
    child.on('error', (error) => {
      console.error(error.message);
      resolve(1);
    });
    child.on('exit', (code) => resolve(code ?? 1));
  });
}

if (!isInstalled()) {
  console.log('Installing packages. This happens once and takes a minute or two.');
  // Not `npm ci`, which first deletes all packages. Under `npm run`, this script runs on the Node among them, and Windows
  // deletes no program that is running.
  const install = ['install', '--no-save', '--include=dev'];
  const code = await run('npm', install, { shell: process.platform === 'win32' });
  if (code !== 0) process.exit(code);
}

const bin = join(root, 'node_modules/.bin');
const node = join(root, 'node_modules/node/bin/node');
// Where npm may not run the install scripts of packages, that of `node` has to run here: it fetches the program.
if (!existsSync(node)) {
  const fetchNode = ['installArchSpecificPackage.js'];
  const code = await run(process.execPath, fetchNode, { cwd: join(root, 'node_modules/node') });
  if (code !== 0) process.exit(code);
}

const script = join(root, 'scripts', `${name}.ts`);
process.exitCode = await run(node, ['--disable-warning=MODULE_TYPELESS_PACKAGE_JSON', script, ...rest], {
  env: { ...process.env, PATH: [bin, dirname(node), process.env.PATH].join(delimiter) },
});

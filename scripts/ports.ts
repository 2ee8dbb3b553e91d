import { once } from 'node:events';
import { createServer } from 'node:net';

/**
 * Finds a free port: the one that `PORT` names, or else the usual one or the next one after it. Ends the script if the
 * named one cannot be used, as its user would look for the app there.
 */
export async function findPort(usual: number): Promise<number> {
  const { PORT } = process.env;
  if (!PORT) return nextFree(usual);
  const port = Number(PORT);
  if (port > 0 && (await isFree(port))) return port;
  console.error(`Port ${PORT} is taken or not allowed. Please set PORT to another one, or leave it out.`);
  process.exit(1);
}

async function nextFree(port: number): Promise<number> {
  return (await isFree(port)) ? port : nextFree(port + 1);
}

/** On a Mac, one program can have the port of all addresses while another has it at 127.0.0.1, so both are tried. */
async function isFree(port: number): Promise<boolean> {
  for (const host of [undefined, '127.0.0.1']) {
    const probe = createServer();
    try {
      await once(probe.listen(port, host), 'listening');
    } catch {
      return false;
    }
    await once(probe.close(), 'close');
  }
  return true;
}

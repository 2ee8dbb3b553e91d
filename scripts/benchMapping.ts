import { registerHooks } from 'node:module';
import { orderRecord } from '../sandbox/orders/orderRecord.ts';
import { createWorld } from '../sandbox/server/world.ts';

const source = new URL('../src/', import.meta.url).href;
// The app's own files name each other without endings, and some from `@/`; Node finds them all the same.
registerHooks({
  resolve(specifier, { parentURL, ...context }, next) {
    const path = specifier.replace(/^@\//, source);
    const isFileOfTheApp = parentURL?.startsWith(source) && /^(\.|file:)/.test(path) && !path.endsWith('.ts');
    return next(isFileOfTheApp ? `${path}.ts` : path, { parentURL, ...context });
  },
});
const { mapOrder } = await import('../src/business/orders/order.ts');

const ORDERS = 1000;
const ROUNDS = 50;

/** How long it takes to make the app's records of an answer of 1,000 orders, as a multiple of parsing its text. */
export function measureMapping(): number {
  const world = createWorld();
  const viewer = { language: 'ar', origin: 'http://localhost' } as const;
  const records = world.orders.map((order) => orderRecord(order, world, viewer));
  const text = JSON.stringify(Array.from({ length: ORDERS }, (_, index) => records[index % records.length]));
  const payloads: unknown[] = JSON.parse(text);
  return median(() => payloads.map(mapOrder)) / median(() => JSON.parse(text));
}

function median(run: () => void): number {
  const times = Array.from({ length: ROUNDS }, () => {
    const start = performance.now();
    run();
    return performance.now() - start;
  });
  return times.sort((a, b) => a - b)[ROUNDS / 2] ?? 0;
}

import { registerHooks } from 'node:module';
import { orderRecord } from '../sandbox/orders/orderRecord.ts';
import { createWorld } from '../sandbox/server/world.ts';

const source = new URL('../src/', import.meta.url).href;
// The app's imports have no file endings, and some begin with `@/`. This hook lets Node find them.
registerHooks({
  resolve(specifier, { parentURL, ...context }, next) {
    const path = specifier.replace(/^@\//, source);
    const isFileOfTheApp = parentURL?.startsWith(source) && /^(\.|file:)/.test(path) && !path.endsWith('.ts');
    return next(isFileOfTheApp ? `${path}.ts` : path, { parentURL, ...context });
  },
});
const { mapOrder } = await import('../src/business/orders/order.ts');
const { readFinishedOnce } = await import('../src/business/orders/finishedOrders.ts');

const ORDERS = 5000;
const ROUNDS = 20;

type Mapping = { first: number; next: number };

/**
 * Measures how long it takes to turn a store's order history into the app's records, as a multiple of the time for
 * parsing its JSON. `first` is for the first answer, `next` for a later one with one new order.
 */
export function measureMapping(): Mapping {
  const world = createWorld();
  const viewer = { language: 'ar', origin: 'http://localhost' } as const;
  const records = world.orders.map((order) => orderRecord(order, world, viewer));
  const history = Array.from({ length: ORDERS }, (_, index) => {
    const past = { status: 'COMPLETED', updatedAt: '2026-05-02T10:00:00.000Z' };
    return { ...records[index % records.length], ...past, id: `order-${index}` };
  });
  const text = JSON.stringify(history);
  const payloads = JSON.parse(text);
  const parsing = median(() => JSON.parse(text));
  const first = median(() => payloads.map(readFinishedOnce(mapOrder)));

  const readStoreOrder = readFinishedOnce(mapOrder);
  payloads.map(readStoreOrder);
  const next = median((round) => [{ ...payloads[0], id: `new-${round}` }, ...payloads].map(readStoreOrder));
  return { first: first / parsing, next: next / parsing };
}

function median(run: (round: number) => void): number {
  const times = Array.from({ length: ROUNDS }, (_, round) => {
    const start = performance.now();
    run(round);
    return performance.now() - start;
  });
  return times.sort((a, b) => a - b)[ROUNDS / 2] ?? 0;
}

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
const { readFinishedOnce } = await import('../src/business/orders/finishedOrders.ts');

const ORDERS = 5000;
const ROUNDS = 20;

type Mapping = { first: number; next: number };

/**
 * How long it takes to make the app's records of a store's whole history, as multiples of parsing its text: of the first
 * answer, and of the next one, in which an order is new.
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

import { registerHooks } from 'node:module';
import { orderRecord } from '../sandbox/orderRecord.ts';
import { createWorld } from '../sandbox/world.ts';

// The app's own files name each other without endings, and some from `@/`; Node finds them all the same.
registerHooks({
  resolve(specifier, { parentURL, ...context }, next) {
    const path = specifier.replace(/^@\//, new URL('../src/', import.meta.url).href);
    const isFileOfTheApp = parentURL?.includes('/src/') && /^(\.|file:)/.test(path) && !path.endsWith('.ts');
    return next(isFileOfTheApp ? `${path}.ts` : path, { parentURL, ...context });
  },
});
const { mapOrder } = await import('../src/core/business/order.ts');

const ORDERS = 1000;
const ROUNDS = 50;

/** How long it takes to parse an answer of 1,000 orders, and then to make the app's records of it. */
export function measureMapping(): { parseMs: number; mapMs: number } {
  const world = createWorld();
  const viewer = { language: 'ar', origin: 'http://localhost' } as const;
  const records = world.orders.map((order) => orderRecord(order, world, viewer));
  const text = JSON.stringify(Array.from({ length: ORDERS }, (_, index) => records[index % records.length]));
  const payloads: unknown[] = JSON.parse(text);
  return { parseMs: median(() => JSON.parse(text)), mapMs: median(() => payloads.map(mapOrder)) };
}

function median(run: () => void): number {
  const times = Array.from({ length: ROUNDS }, () => {
    const start = performance.now();
    run();
    return performance.now() - start;
  });
  return times.sort((a, b) => a - b)[ROUNDS / 2] ?? 0;
}

if (import.meta.main) {
  const { parseMs, mapMs } = measureMapping();
  console.log(
    `1,000 orders: parsed in ${parseMs.toFixed(1)} ms, mapped in ${(mapMs / parseMs).toFixed(1)} times that.`,
  );
}

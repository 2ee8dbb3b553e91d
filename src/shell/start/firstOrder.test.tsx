/*
 * Runs the app from its real routes through sign-in, a second start and a cash order, against a
 * fetch that answers from the JSON in docs/backend.md. Requests are looked up there by method and
 * path, so the test fails when the app needs an answer that the document lacks. Fake timers have
 * to be on before the app starts, since the helpers move the clock by hand.
 */
import { readFileSync } from 'node:fs';
import { act, cleanup, fireEvent, screen } from '@testing-library/react-native';
import { router } from 'expo-router';
import { renderRouter } from 'expo-router/testing-library';
import { queryClient } from '@/core/queryCache';
import { storage } from '@/platform/storage';
import { press, settle } from '@/testing/renderRoutes';

/**
 * Takes the text between the first json fence and the next closing fence. The `s` flag lets the
 * match run across line breaks.
 */
const [, leastAnswers = ''] = /```json\n(.*?)```/s.exec(readFileSync('docs/backend.md', 'utf8')) ?? [];
const answers: Record<string, unknown> = JSON.parse(leastAnswers);

async function startApp() {
  // Answers cached by the first start could otherwise serve the second one without a request.
  queryClient.clear();
  const app = await renderRouter('src/routes', { initialUrl: '/' });
  await act(() => jest.advanceTimersByTimeAsync(3000));
  await settle();
  return app;
}

/** Presses a button, and waits until the page that it opens takes presses. */
async function go(name: string | RegExp) {
  await press(name);
  await act(() => jest.advanceTimersByTimeAsync(3000));
  await settle();
}

test('a customer can sign in, start the app again and order at a server that gives the answers in docs/backend.md', async () => {
  jest.useFakeTimers();
  // The router warns about every protected screen that it does not open.
  jest.spyOn(console, 'warn').mockImplementation(() => undefined);
  let order: unknown;
  globalThis.fetch = async (input, init) => {
    const request = new Request(input, init);
    const { pathname } = new URL(request.url);
    // Keeps the order as it was sent, for the check at the end.
    if (pathname.endsWith('/confirm')) order = await request.json();
    // The query is left out of the key, so 'GET /x?page=2' is looked up as 'GET /x'.
    const answer = answers[`${request.method} ${pathname}`];
    return answer ? Response.json(answer) : Response.json({ code: 'NOT_FOUND' }, { status: 404 });
  };

  await storage.write('@nolto_sy_language', 'en');
  await startApp();
  await press('Customer', 'radio');
  await go('Next');
  await fireEvent.changeText(screen.getByLabelText('Email'), 'rana@example.com');
  await fireEvent.changeText(screen.getByLabelText('Password'), 'a secret');
  await go('Sign In');

  // Only the screens are unmounted. What the sign-in stored stays, and the second start has to get
  // by with it, since the test does not sign in again.
  await cleanup();
  const app = await startApp();
  await act(async () => router.push('/(customer)/cart'));
  await settle();
  await go(/^Continue to delivery/);
  await go('Continue to payment');
  await go('Review cash-on-delivery order');
  await go('Place cash-on-delivery order');
  expect(app.getPathname()).toBe('/order-tracking/o1');
  // The test types neither the address line nor the notes, so the app has to carry them into the
  // order by itself.
  expect(order).toMatchObject({ deliveryAddress: { addressLine2: 'Third floor', notes: 'No peanuts' } });
});

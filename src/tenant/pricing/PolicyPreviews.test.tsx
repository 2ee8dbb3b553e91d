/*
 * Tests the price previews and the version history on the whole pricing screen, against the
 * sandbox server. Timers are faked, so the typing pause is stepped through exactly. The tests
 * count the preview requests that the server received and look for amounts on screen, which shows
 * both that a new price is asked for and that an outdated one is gone.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';
import { readAgainAfterMessage } from '@/core/queryCache';
import { press, renderRoutes, settle } from '@/testing/renderRoutes';
import { signIn } from '@/testing/signIn';
import { planFault } from '../../../sandbox/server/faults';
import { connectSandbox, holdBack } from '../../../sandbox/server/inTests';
import { DeliveryPricingPolicy } from './DeliveryPricingPolicy';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const path = '/api/tenant/delivery-pricing';
/**
 * Has to equal the pause in the simulation component, because the tests check just before and just
 * at its end.
 */
const PAUSE = 650;

/**
 * The sandbox has to be connected before the sign-in, which already needs a server. The previews
 * function counts anew at each call, so it also sees later requests.
 */
async function open() {
  const { world } = connectSandbox();
  await signIn('tenant');
  await renderRoutes({ '(tenant)/pricing': DeliveryPricingPolicy }, { initialUrl: '/pricing' });
  await settle();
  return { world, previews: () => world.received.filter((request) => request.path === `${path}/preview`).length };
}

const type = (name: string, text: string) => fireEvent.changeText(screen.getByLabelText(name), text);
/**
 * Matches the whole text apart from surrounding signs such as direction marks, so "122,000 SYP"
 * does not count as 22,000. It returns a count, which lets a test assert that an amount is absent.
 */
const amounts = (pounds: string) => screen.queryAllByText(new RegExp(`^\\W*${pounds} SYP\\W*$`)).length;

async function pause(milliseconds: number) {
  await act(() => jest.advanceTimersByTimeAsync(milliseconds));
  await settle();
}

/**
 * Works only while the picker is still empty, since the label that it presses contains the prompt
 * to choose.
 */
async function choose(picker: string, record: string) {
  await press(`${picker}: Choose an assigned record`);
  await press(record);
  // The dialog blocks touches while it fades out, so wait before the next press.
  await pause(1000);
}

test('the price of a distance follows the last keystroke, and never belongs to another draft', async () => {
  const { world, previews } = await open();
  await type('Distance (meters)', '١٥');
  // Two waits of 600 ms add up to more than the pause, yet no request may have gone out: the
  // second keystroke must have restarted the wait. The digits are Arabic and stand for 15 and then
  // 15000.
  await pause(PAUSE - 50);
  await type('Distance (meters)', '١٥٠٠٠');
  await pause(PAUSE - 50);
  expect(previews()).toBe(0);
  await pause(50);
  expect(previews()).toBe(1);
  expect(amounts('22,000')).toBe(1);

  // Holds back the answer for two merchants, so that the base fee can change while the request is
  // still open. The late 25,000 belongs to the old draft and must not appear; 26,000 is the price
  // with the new fee.
  const answerLate = holdBack(world, `${path}/preview`);
  await type('Merchants in task', '2');
  expect(amounts('22,000')).toBe(0);
  await pause(PAUSE);
  await type('Base fee (SYP)', '9000');
  answerLate();
  await settle();
  expect(amounts('25,000')).toBe(0);
  await pause(PAUSE);
  expect(amounts('26,000')).toBe(1);

  // If the re-read also touched the preview, it would meet this fault and the price would give way
  // to a failure.
  planFault(world, { path: `${path}/preview`, kind: 'drop' });
  await act(() => readAgainAfterMessage(false));
  expect(amounts('26,000')).toBe(1);

  await type('Distance (meters)', '15.5');
  expect(screen.getByText('Enter a whole number.')).toBeTruthy();
  await pause(PAUSE);
  // Still the three requests from before: a distance that is not a whole number sends none.
  expect(previews()).toBe(3);
});

test('the price of a road is that of the draft and the stores on view', async () => {
  const { world, previews } = await open();
  const calculate = () => press('Calculate actual road route');
  const incomplete = 'Choose merchants, a destination area and valid destination coordinates.';
  await choose('Preview destination area', 'Mezzeh');
  await choose('Add merchant to route', 'Yasmin al-Sham');
  // The latitude is 91, one degree too far. The longitude, 36.252 with an Arabic decimal sign, is
  // valid and is used again by the later steps.
  await type('Destination latitude', '٩١');
  await type('Destination longitude', '٣٦٫٢٥٢');
  await calculate();
  expect(screen.getByText(incomplete)).toBeTruthy();
  expect(previews()).toBe(0);

  await type('Destination latitude', '33.509');
  expect(screen.queryByText(incomplete)).toBeNull();
  // The fault hits a single request, so the same inputs fail at the first press and succeed at the
  // second.
  planFault(world, { path: `${path}/preview`, kind: 'refuse', status: 422 });
  await calculate();
  expect(screen.getByText(/^Road quote unavailable/)).toBeTruthy();
  await calculate();
  expect(screen.getByText('Delivery trip 1')).toBeTruthy();

  await type('Base fee (SYP)', '9000');
  expect(screen.queryByText('Delivery trip 1')).toBeNull();
  await calculate();
  expect(amounts('9,000')).toBeGreaterThan(0);
});

test('the history goes back page by page, and one version at a time lies open', async () => {
  const { world } = await open();
  expect(screen.queryByRole('button', { name: /^Version 2 / })).toBeNull();
  // Makes loading the older page fail once, so the test has to go through Retry. Afterwards no
  // further page is left, and the button is gone.
  planFault(world, { path, kind: 'drop' });
  await press('Older versions');
  await press('Retry');
  expect(screen.queryByRole('button', { name: 'Older versions' })).toBeNull();

  await press(/^Version 1 /);
  await press(/^Version 2 /);
  expect(amounts('5,500')).toBe(1);
  // Opening version 3 must close version 2, so 5,500 disappears when 6,000 appears. A second press
  // on the same version closes it again.
  await press(/^Version 3 /);
  expect(amounts('5,500')).toBe(0);
  expect(amounts('6,000')).toBe(1);
  await press(/^Version 3 /);
  expect(screen.queryByText('Version checksum')).toBeNull();
});

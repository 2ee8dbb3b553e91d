/*
 * Runs a PressGuard against a fake page made of numbers and checks which controls it shields, and
 * for how long. A test changes `layout`, tells the guard, lets fake time pass and reads the tops
 * of the shields. Each begins with `settledPage`, so that the shields of newly added buttons do
 * not mix with those under test.
 */
import { Dimensions, type ViewInstance } from 'react-native';
import { KeyboardController } from 'react-native-keyboard-controller';
import { noteEarlyTap, READING_MS, SAME_TAP_MS, TAPPING_MS } from '../widgets/PressShield';
import { PressGuard } from './pressGuard';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

/** A page with a notice and two buttons, which the test can scroll and rearrange. */
function drawPage() {
  const layout = { scrolled: 0, notice: 0, stripAbove: 0 };
  // `top` is a function so that each measurement reads the current `layout`.
  const view = (top: () => number, height: number, parentElement: unknown = null) =>
    ({
      parentElement,
      getBoundingClientRect: () => {
        const y = layout.stripAbove + top();
        return { left: 0, top: y, bottom: y + height, width: 300, height };
      },
    }) as unknown as ViewInstance;
  const scroller = view(() => 0, 600);
  const guard = new PressGuard();
  // The guard looks for the scroll view two parents above the surface, hence the object in
  // between. The surface moves with the scrolling, so distances from it do not.
  guard.surface = view(() => -layout.scrolled, 2000, { parentElement: scroller });
  const buttonAt = (place: number) => view(() => place + layout.notice - layout.scrolled, 44);
  return { layout, guard, buttonAt };
}

/**
 * `pass(0)` moves no time on, but runs the check that `layoutChanged` has queued.
 */
const pass = (ms: number) => jest.advanceTimersByTimeAsync(ms);

async function settledPage() {
  const page = drawPage();
  const [accept, reject] = [100, 200].map((place) => page.guard.add(page.buttonAt(place)));
  if (!accept || !reject) throw new Error('The page has no buttons.');
  page.guard.identify(accept, 'Accept 1');
  // Frees the new buttons and leaves their positions recorded, without which a later movement
  // could not be noticed.
  await pass(2 * SAME_TAP_MS);
  // Shields are placed within the content, so these numbers include `notice` but neither
  // `scrolled` nor `stripAbove`.
  const shieldedTops = () => page.guard.getShielded().map(({ top }) => top);
  expect(shieldedTops()).toEqual([]);
  return { ...page, accept, reject, shieldedTops };
}

type Page = Awaited<ReturnType<typeof settledPage>>;

// A control has moved only if its places in the content and on the screen both change by 16 points
// or more. Notice 66 takes the first button from 100 to 166 in both. With 66 scrolled too, it is
// still at 100 on the screen and stays free.
test.each<[what: string, change: (page: Page) => unknown, shielded: number[]]>([
  ['a notice that comes above moves both', ({ layout }) => Object.assign(layout, { notice: 66 }), [166, 266]],
  [
    'a press moves both, right after the user has scrolled to it',
    ({ guard, layout }) => {
      guard.scrolled();
      // Without this, the scroll just reported would put the check off by 150 ms, and `pass(0)`
      // would find no shields.
      guard.pressed();
      layout.notice = 66;
    },
    [166, 266],
  ],
  ['a line more leaves them under the finger', ({ layout }) => Object.assign(layout, { notice: 8 }), []],
  ['a finger has scrolled', ({ layout }) => Object.assign(layout, { scrolled: 150 }), []],
  [
    'the phone scrolls along with a notice, so that all stays where it is',
    ({ layout }) => Object.assign(layout, { notice: 66, scrolled: 66 }),
    [],
  ],
  ['something comes above the whole page', ({ layout }) => Object.assign(layout, { stripAbove: 44 }), [100, 200]],
  ['a button comes between them', ({ guard, buttonAt }) => guard.add(buttonAt(150)), [150]],
  ['a button does something else', ({ guard, accept }) => guard.identify(accept, 'Start preparation'), [100]],
  ['a button goes', ({ guard, accept }) => guard.remove(accept), []],
])('%s', async (_what, change, shielded) => {
  const page = await settledPage();
  change(page);
  page.guard.layoutChanged();
  await pass(0);
  expect(page.shieldedTops()).toEqual(shielded);
  await pass(SAME_TAP_MS);
  expect(page.shieldedTops()).toEqual([]);
});

test('a button that a scrolled list reuses for another row can be pressed at once', async () => {
  const { guard, accept, layout, shieldedTops } = await settledPage();
  layout.scrolled = 900;
  guard.scrolled();
  // The row goes from 100 to 200 on the screen, a move if `identify` did not drop the old
  // position. The other button does move, so only 1100 is ruled out below.
  layout.notice = 1000;
  guard.identify(accept, 'Accept 2');
  await pass(SAME_TAP_MS / 2);
  expect(shieldedTops()).not.toContain(1100);
});

test('the next step of a button waits until an impatient finger has stopped tapping', async () => {
  const { guard, layout, accept, shieldedTops } = await settledPage();
  // `useGuardedControl` sets this while a command runs. `identify` then treats the new identity as
  // a next step, clears the flag and checks without waiting for the scroll to pause.
  accept.hasRunCommand = true;
  // The user scrolled to the button a moment before the first press.
  guard.scrolled();
  guard.identify(accept, 'Confirm pickup');
  // A notice that comes and goes brings the button back to where the finger is still tapping.
  for (const notice of [66, 0]) {
    layout.notice = notice;
    guard.layoutChanged();
    await pass(20);
  }
  for (let tap = 0; tap < 3; tap += 1) {
    await pass(TAPPING_MS - 100);
    expect(shieldedTops()).toEqual([100]);
    noteEarlyTap();
  }
  await pass(TAPPING_MS);
  expect(shieldedTops()).toEqual([]);
  // After a colleague's change, the button is another one without any taps of the user.
  guard.identify(accept, 'Accept 1');
  await pass(SAME_TAP_MS);
  expect(shieldedTops()).toEqual([]);
});

test('a button whose terms are unread stays covered until they have been read', async () => {
  const { guard, accept, shieldedTops } = await settledPage();
  // Unread terms block without a time limit and set no timer, so the guard must be told when they
  // change.
  accept.terms = 'unread';
  guard.layoutChanged();
  await pass(2 * TAPPING_MS);
  expect(shieldedTops()).toEqual([100]);
  accept.terms = 'read';
  guard.layoutChanged();
  await pass(0);
  expect(shieldedTops()).toEqual([]);
});

test('an offer that has moved up waits until an impatient finger has stopped tapping for the one above it', async () => {
  const { guard, layout, reject: offer, shieldedTops } = await settledPage();
  offer.terms = 'read';
  layout.notice = -100;
  guard.layoutChanged();
  for (let tap = 0; tap < 3; tap += 1) {
    await pass(TAPPING_MS - 100);
    expect(shieldedTops()).toEqual([100]);
    noteEarlyTap();
  }
  await pass(TAPPING_MS);
  expect(shieldedTops()).toEqual([]);
});

test('taps without an end keep an offer blocked for three seconds, and an ordinary button for no longer than usual', async () => {
  const { guard, layout, reject: offer, shieldedTops } = await settledPage();
  offer.terms = 'read';
  layout.notice = 66;
  guard.layoutChanged();
  for (let ms = 0; ms < 3000; ms += 250) {
    noteEarlyTap();
    await pass(250);
    // This looks 250 ms after `ms`: the round of 2750 sees the page at 3000, when the offer is
    // free despite the recent tap.
    expect(shieldedTops()).toEqual([...(ms < SAME_TAP_MS - 250 ? [166] : []), ...(ms < 2750 ? [266] : [])]);
  }
});

test.each(['below a dialog', 'just before a dialog opens'])(
  'an offer that moves up %s has moved when the dialog closes',
  async (when) => {
    const { guard, layout, reject: offer, shieldedTops } = await settledPage();
    offer.terms = 'read';
    // Covered first, the guard measures the move only when the dialog closes. Otherwise it has
    // already noted the move, and closing starts the wait anew.
    if (when === 'below a dialog') guard.cover(true);
    layout.notice = -100;
    guard.layoutChanged();
    await pass(20);
    guard.cover(true);
    await pass(5000);
    guard.cover(false);
    await pass(READING_MS - 100);
    expect(shieldedTops()).toEqual([100]);
    await pass(100);
    expect(shieldedTops()).toEqual([]);
  },
);

test('a phone whose clock is set back blocks nothing for longer', async () => {
  const { guard, layout, shieldedTops } = await settledPage();
  layout.notice = 66;
  guard.layoutChanged();
  guard.scrolled();
  await pass(20);
  // The clock changes during the scroll pause, before the block itself begins.
  jest.setSystemTime(Date.now() - 3_600_000);
  await pass(2 * SAME_TAP_MS);
  expect(shieldedTops()).toEqual([]);
});

test('what comes one after the other is free one after the other', async () => {
  const { guard, buttonAt, shieldedTops } = await settledPage();
  guard.add(buttonAt(300));
  await pass(300);
  guard.add(buttonAt(350));
  await pass(0);
  expect(shieldedTops()).toEqual([300, 350]);
  // The first button has now been there for 400 ms, the second for 100 ms. Each check sets the
  // timer for the shortest wait left.
  await pass(100);
  expect(shieldedTops()).toEqual([350]);
});

test('a phone that scrolls back a moment later lets everything be pressed again at once', async () => {
  const { layout, guard, shieldedTops } = await settledPage();
  layout.notice = 66;
  guard.layoutChanged();
  await pass(20);
  expect(shieldedTops()).toHaveLength(2);
  layout.scrolled = 66;
  // With shields up, `scrolled` checks at once. The first button is back at 100 + 66 - 66 = 100,
  // where the finger expected it.
  guard.scrolled();
  expect(shieldedTops()).toEqual([]);
});

test('after a finger has scrolled, what comes above and leaves all in place blocks nothing', async () => {
  const { layout, guard, shieldedTops } = await settledPage();
  layout.scrolled = 80;
  guard.scrolled();
  // Outlasts the scroll pause, so the guard records the first button at 20 on the screen. Later,
  // 100 + 66 - 146 is 20 again.
  await pass(200);
  Object.assign(layout, { notice: 66, scrolled: 146 });
  guard.layoutChanged();
  await pass(0);
  expect(shieldedTops()).toEqual([]);
});

test('what a finger scrolls into view can be pressed as soon as it is there', async () => {
  const { layout, guard, buttonAt, shieldedTops } = await settledPage();
  layout.scrolled = 400;
  guard.scrolled();
  guard.add(buttonAt(700));
  await pass(200);
  expect(shieldedTops()).toEqual([]);
});

test('a page that scrolls by itself to a message lets nothing be pressed for a moment', async () => {
  const { layout, guard, buttonAt, shieldedTops } = await settledPage();
  guard.scrollTo = (y) => Object.assign(layout, { scrolled: y });
  // The button ends at 744, below the scroller's end at 600, so the page jumps. That blocks all
  // controls directly, as their places in the content stay the same.
  guard.scrollIntoView(buttonAt(700), { top: 0, bottom: 0 });
  expect(layout.scrolled).toBeGreaterThan(0);
  expect(shieldedTops()).toEqual([100, 200]);
  // The phone reports the scrolling, and then the rows of another page arrive.
  guard.scrolled();
  // A report this soon after the jump does not count as the user's scrolling, so the new row is
  // shielded too.
  guard.add(buttonAt(300));
  await pass(0);
  expect(shieldedTops()).toEqual([100, 200, 300]);
  await pass(SAME_TAP_MS);
  expect(shieldedTops()).toEqual([]);
});

test('a message is scrolled out from behind the keyboard', async () => {
  const { layout, guard, buttonAt } = await settledPage();
  guard.scrollTo = (y) => Object.assign(layout, { scrolled: y });
  const message = buttonAt(350);
  guard.scrollIntoView(message, { top: 0, bottom: 0 });
  expect(layout.scrolled).toBe(0);
  const keyboard = { ...KeyboardController.state(), height: Dimensions.get('window').height - 300 };
  jest.mocked(KeyboardController.state).mockReturnValueOnce(keyboard);
  // With 300 left above the keyboard, the page moves by 394 + 80 - 300 = 174, and the message ends
  // at 220.
  guard.scrollIntoView(message, { top: 0, bottom: 0 });
  expect(message.getBoundingClientRect().bottom).toBeLessThan(300);
});

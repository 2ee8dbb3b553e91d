/*
 * Runs dialogs and toasts inside a small app with four routes, from the raised request to what is
 * left on the screen. Timers are faked and move on through the wait helper, so motions, press
 * shields and toasts can be checked at a chosen moment. The app starts in Arabic here, which is
 * why built-in buttons and texts are looked up by their Arabic wording.
 */
import { act, fireEvent, screen, within } from '@testing-library/react-native';
import { router, Slot } from 'expo-router';
import { renderRouter } from 'expo-router/testing-library';
import { useEffect } from 'react';
import { Modal, Text, View } from 'react-native';
import { I18nProvider } from '../language/I18nProvider';
import { PremiumDialogProvider } from './PremiumDialogProvider';
import { confirmPremiumLogout, premiumAlert, premiumToast } from './premiumDialog';
import { ToastLayer } from './ToastLayer';

function RootLayout() {
  return (
    <I18nProvider>
      <PremiumDialogProvider>
        <Slot />
      </PremiumDialogProvider>
    </I18nProvider>
  );
}

function GreetingScreen() {
  // Raised in an effect, so the request arrives after the route change has already filtered the
  // queue.
  useEffect(() => premiumAlert('Welcome'), []);
  return <Text>Greeting</Text>;
}

function SheetScreen() {
  return (
    <Modal visible>
      <View testID="sheet">
        <ToastLayer />
      </View>
    </Modal>
  );
}

async function renderApp() {
  await renderRouter(
    {
      _layout: RootLayout,
      index: () => <Text>Home</Text>,
      other: () => <Text>Other</Text>,
      greeting: GreetingScreen,
      sheet: SheetScreen,
    },
    { initialUrl: '/' },
  );
  // Lets effects and timers without delay finish, so that a test starts from a settled screen.
  await wait(0);
}

/**
 * The async act also flushes promises and state updates that the timers set off.
 */
const wait = (milliseconds: number) => act(async () => jest.advanceTimersByTime(milliseconds));
/**
 * Leaves a margin: another test below already finds a dialog gone 200 ms after the press.
 */
const untilGone = () => wait(500);
const raise = (...dialog: Parameters<typeof premiumAlert>) => act(async () => premiumAlert(...dialog));
const goTo = async (path: string) => {
  await act(async () => router.replace(path));
  await wait(0);
};
const press = (name: string) => fireEvent.press(screen.getByRole('button', { name }));
/** Presses a button without waiting for its action, unlike `press`. */
const tap = (name: string, times = 1) =>
  act(async () => {
    // The button is looked up once and all taps happen within one act, so no redraw can disable it
    // in between. Only a guard set during the press itself stops the second tap.
    const button = screen.getByRole('button', { name });
    for (let count = 0; count < times; count += 1) button.props.onClick({ nativeEvent: {} });
  });
const pressBackKey = async () => {
  // Sends the event that React Native raises on a Modal for the Android back key. With no modal
  // open, nothing is sent.
  const [modal] = screen.container.queryAll((element) => element.type === 'Modal');
  if (modal) await fireEvent(modal, 'requestClose');
};

beforeEach(() => {
  jest.useFakeTimers();
});

test('shows what was raised before the start, one by one in the order raised', async () => {
  // No provider is mounted yet, so both requests wait in the queue's pending list until it starts
  // to listen.
  premiumAlert('First');
  premiumAlert('Second');
  await renderApp();
  expect(screen.getByText('First')).toBeOnTheScreen();
  expect(screen.queryByText('Second')).toBeNull();

  await press('حسنًا');
  await untilGone();
  expect(screen.queryByText('First')).toBeNull();

  // The second dialog is still fading in.
  await press('حسنًا');
  await untilGone();
  expect(screen.queryByText('Second')).toBeNull();
});

/**
 * Hidden elements are included because queries may otherwise pass over a shield that is kept from
 * screen readers.
 */
const isShielded = () => screen.queryAllByTestId('press-shield', { includeHiddenElements: true }).length > 0;

test('the second tap on a link presses nothing on the screen that it has opened', async () => {
  await renderApp();
  expect(isShielded()).toBe(false);
  await goTo('/other');
  expect(isShielded()).toBe(true);
  await wait(400);
  expect(isShielded()).toBe(false);
});

test('every dialog that comes up, and the screen it leaves, are out of reach of an impatient finger', async () => {
  await renderApp();
  await raise('First');
  await raise('Second');
  for (const title of ['First', 'Second']) {
    expect(screen.getByText(title)).toBeOnTheScreen();
    expect(isShielded()).toBe(true);
    await wait(400);
    expect(isShielded()).toBe(false);
    await press('حسنًا');
    // Shorter than the 400 ms of the shield, so the next round, or the check after the loop, meets
    // a shield that has just gone up.
    await wait(200);
    expect(screen.queryByText(title)).toBeNull();
  }
  // The queue is empty now, so this shield guards the screen underneath against a late tap meant
  // for the dialog.
  expect(isShielded()).toBe(true);
  await wait(400);
  expect(isShielded()).toBe(false);
});

test('a name or an amount that looks like an error code is shown as it was written', async () => {
  await renderApp();
  await raise('Left out: Loctite 401 glue', 'You confirm 401 SYP.', undefined, { detail: 'Order 403' });
  for (const text of ['Left out: Loctite 401 glue', 'You confirm 401 SYP.', 'Order 403']) {
    expect(screen.getByText(text)).toBeOnTheScreen();
  }
  await act(async () => premiumToast('Loctite 401 glue: saved'));
  expect(screen.getByText('Loctite 401 glue: saved')).toBeOnTheScreen();
});

test('a route change drops every dialog but the one that the new screen raises', async () => {
  await renderApp();
  await raise('Open');
  // Stands second in the queue and has not been drawn when the route changes.
  await raise('Waiting');
  await goTo('/greeting');
  expect(screen.getByText('Greeting')).toBeOnTheScreen();
  expect(screen.queryByText('Open')).toBeNull();
  expect(screen.getByText('Welcome')).toBeOnTheScreen();
  await press('حسنًا');
  await untilGone();
  // If the waiting dialog had only been postponed, it would come up here after the greeting.
  expect(screen.queryByText('Waiting')).toBeNull();
});

test('a dialog that is raised together with a change of route stands on the new screen', async () => {
  await renderApp();
  // The route change and both requests fall into one act, so the dialogs may be queued before the
  // new pathname is seen. Only the option outlivesScreen then tells them apart.
  await act(async () => {
    router.replace('/other');
    premiumAlert('Lost');
    premiumAlert('Order sent', undefined, undefined, { outlivesScreen: true });
  });
  await wait(0);
  expect(screen.getByText('Other')).toBeOnTheScreen();
  expect(screen.getByText('Order sent')).toBeOnTheScreen();
  await press('حسنًا');
  await untilGone();
  expect(screen.queryByText('Order sent')).toBeNull();
  expect(screen.queryByText('Lost')).toBeNull();
});

test('an action that ends after a route change leaves the dialogs of the new route alone', async () => {
  await renderApp();
  let finish = () => {};
  // The promise hands its resolver to finish, so the action stays open from the tap until the test
  // ends it. Before the tap, finish does nothing.
  await raise('Slow', undefined, [{ text: 'Send', onPress: () => new Promise<void>((end) => (finish = end)) }]);
  await tap('Send');
  await goTo('/other');
  await raise('New');
  // The request of the slow action has already been dropped. Removal goes by id, so its late end
  // must not take away the dialog now at the front.
  await act(async () => finish());
  await untilGone();
  expect(screen.getByText('New')).toBeOnTheScreen();
});

test('impatient presses run an action once, and nothing else closes the dialog meanwhile', async () => {
  await renderApp();
  let finish = () => {};
  const send = jest.fn(() => new Promise<void>((end) => (finish = end)));
  await raise('Send it?', undefined, [
    { text: 'No', style: 'cancel' },
    { text: 'Send', onPress: send },
  ]);
  await tap('Send', 2);
  expect(send).toHaveBeenCalledTimes(1);
  // Only the pressed button is drawn as busy, while its neighbour is merely disabled.
  expect(screen.getByRole('button', { name: 'Send' })).toBeBusy();
  expect(screen.getByRole('button', { name: 'No' })).toBeDisabled();

  // The "No" button makes this dialog dismissable, so it stays open here only because an action is
  // running.
  await pressBackKey();
  await untilGone();
  expect(screen.getByText('Send it?')).toBeOnTheScreen();

  await act(async () => finish());
  await untilGone();
  expect(screen.queryByText('Send it?')).toBeNull();
});

test.each([
  [
    'throws',
    () => {
      // Thrown before any promise exists, unlike the second case, which fails through the returned
      // promise.
      throw new Error('no');
    },
  ],
  ['rejects', () => Promise.reject(new Error('no'))],
])('an action that %s is told after the dialogs already waiting', async (_, onPress) => {
  await renderApp();
  await raise('Save?', undefined, [{ text: 'Save', onPress }]);
  await raise('Waiting');
  await press('Save');
  // No time has to pass, because a failed action removes its dialog without the closing motion.
  expect(screen.queryByText('Save?')).toBeNull();
  expect(screen.getByText('Waiting')).toBeOnTheScreen();
  await press('حسنًا');
  await untilGone();
  // The queue went from "Save?" and "Waiting" to "Waiting" and the error, so the error shows only
  // now.
  expect(screen.getByText('حدث خطأ')).toBeOnTheScreen();
  expect(screen.getByText('تعذر إكمال هذا الإجراء. يرجى المحاولة مرة أخرى.')).toBeOnTheScreen();
});

test('the back key and the backdrop leave a dismissable dialog without running an action', async () => {
  await renderApp();
  const signOut = jest.fn();
  for (const leave of [
    pressBackKey,
    async () => {
      // Two buttons carry this name, the backdrop and the cancel button of the card. The backdrop
      // is drawn first, so it is the first match.
      const [backdrop] = screen.getAllByRole('button', { name: 'إلغاء' });
      if (backdrop) await fireEvent.press(backdrop);
    },
  ]) {
    await act(async () => confirmPremiumLogout(signOut));
    expect(screen.getByText('هل أنت متأكد أنك تريد تسجيل الخروج من حسابك؟')).toBeOnTheScreen();
    await leave();
    await untilGone();
    expect(screen.queryByText('تسجيل الخروج؟')).toBeNull();
  }
  expect(signOut).not.toHaveBeenCalled();

  // Without a cancel button the back key has no effect.
  await raise('Only through the button');
  await pressBackKey();
  await untilGone();
  expect(screen.getByText('Only through the button')).toBeOnTheScreen();
});

test('a toast replaces the one before, has its own time and outlives a route change', async () => {
  premiumToast('Too old');
  // Both toasts are handed over at the start, and the later one overwrites the earlier.
  premiumToast('Early');
  await renderApp();
  expect(screen.queryByText('Too old')).toBeNull();
  expect(screen.getByText('Early')).toBeOnTheScreen();

  await wait(1000);
  await act(async () => premiumToast('Late'));
  expect(screen.queryByText('Early')).toBeNull();
  await goTo('/other');
  // A toast lasts 2800 ms. "Late" is still there after 2700 and gone after 100 more. A leftover
  // timer of "Early" would have removed it after about 1800.
  await wait(2700);
  expect(screen.getByText('Late')).toBeOnTheScreen();
  await wait(100);
  expect(screen.queryByText('Late')).toBeNull();
});

test('the topmost modal alone shows the toast', async () => {
  await renderApp();
  await goTo('/sheet');
  await act(async () => premiumToast('Copied'));
  expect(within(screen.getByTestId('sheet')).getByText('Copied')).toBeOnTheScreen();

  // The dialog opens a modal above the sheet, so the same toast has to move from the sheet to the
  // dialog.
  await raise('Above the sheet');
  expect(within(screen.getByTestId('sheet')).queryByText('Copied')).toBeNull();
  expect(screen.getByText('Copied')).toBeOnTheScreen();
});

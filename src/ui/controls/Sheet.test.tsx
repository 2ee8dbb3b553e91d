/*
 * Takes one sheet through three states: open and busy, open and idle, then hidden. The same
 * closing steps run in the first two, so only `busy` can explain the different number of calls.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { I18nProvider } from '../language/I18nProvider';
import { Sheet } from './Sheet';

jest.mock('expo-router', () => ({ useSegments: () => ['(tenant)'], useIsFocused: () => true }));

const frame = { x: 0, y: 0, width: 390, height: 844 };
/**
 * Given up front, since no native side measures the safe area in a test and the provider would
 * otherwise wait for it.
 */
const insets = { top: 24, bottom: 16, left: 0, right: 0 };

test('every way of closing asks, none does while a request runs, and the sheet stays until it is told to go', async () => {
  const onClose = jest.fn();
  const sheet = (visible: boolean, busy = false) => (
    <SafeAreaProvider initialMetrics={{ frame, insets }}>
      <I18nProvider>
        <Sheet visible={visible} busy={busy} title="Store" onClose={onClose} footer={<Text>Total</Text>}>
          <Text>Opening hours</Text>
        </Sheet>
      </I18nProvider>
    </SafeAreaProvider>
  );
  async function closeInEveryWay() {
    await fireEvent.press(screen.getByRole('button', { name: /إغلاق|Close/ }));
    // The backdrop is a sibling of the `aria-modal` view and therefore counts as hidden, so the
    // query must include hidden elements.
    await fireEvent.press(screen.getByTestId('sheet-backdrop', { includeHiddenElements: true }));
    const [modal] = screen.container.queryAll((element) => element.type === 'Modal');
    if (modal) await fireEvent(modal, 'requestClose');
  }
  const { rerender } = await render(sheet(true, true));
  await closeInEveryWay();
  expect(onClose).not.toHaveBeenCalled();

  await rerender(sheet(true));
  await closeInEveryWay();
  // One call each from the button, the backdrop and the modal's close request.
  expect(onClose).toHaveBeenCalledTimes(3);
  expect(screen.getByRole('heading', { name: 'Store' })).toBeOnTheScreen();
  expect(screen.getByText('Total')).toBeOnTheScreen();

  await rerender(sheet(false));
  expect(screen.queryByText('Opening hours')).not.toBeOnTheScreen();
});

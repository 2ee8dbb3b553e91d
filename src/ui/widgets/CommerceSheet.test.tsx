/*
 * Opens a sheet in each language, closes it in three ways and checks that each one only calls
 * `onClose`. The sheet has to stay until the parent draws it with `visible` false.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { CommerceSheet } from './CommerceSheet';

jest.mock('expo-router', () => ({ useSegments: () => ['(tenant)'] }));

/**
 * Given as initial metrics, so that the provider draws its children at once instead of waiting for
 * a measurement.
 */
const frame = { x: 0, y: 0, width: 390, height: 844 };
const insets = { top: 24, bottom: 16, left: 0, right: 0 };

test.each([
  ['ar', 'إغلاق'],
  ['en', 'Close'],
] as const)('in %p every way of closing asks, and the sheet stays until it is told to go', async (language, close) => {
  const onClose = jest.fn();
  const sheet = (visible: boolean) => (
    <SafeAreaProvider initialMetrics={{ frame, insets }}>
      <CommerceSheet visible={visible} title="Store" language={language} onClose={onClose} footer={<Text>Total</Text>}>
        <Text>Opening hours</Text>
      </CommerceSheet>
    </SafeAreaProvider>
  );
  const { rerender } = await render(sheet(true));

  await fireEvent.press(screen.getByRole('button', { name: close }));
  // The backdrop is hidden from accessibility, so the query has to include hidden elements.
  await fireEvent.press(screen.getByTestId('sheet-backdrop', { includeHiddenElements: true }));
  // If no modal were found, only two calls would be counted, and the next expectation would fail.
  const [modal] = screen.container.queryAll((element) => element.type === 'Modal');
  if (modal) await fireEvent(modal, 'requestClose');
  expect(onClose).toHaveBeenCalledTimes(3);
  expect(screen.getByRole('heading', { name: 'Store' })).toBeOnTheScreen();
  expect(screen.getByText('Total')).toBeOnTheScreen();

  await rerender(sheet(false));
  expect(screen.queryByText('Opening hours')).not.toBeOnTheScreen();
});

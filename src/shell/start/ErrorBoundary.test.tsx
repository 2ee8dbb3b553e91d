/*
 * Renders a screen that throws on demand inside the boundary, with the real fallback and a mocked
 * restart. The cases cover what the user reads and how the screen recovers.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';
import { restartApp } from '@/platform/restartApp';
import { storage } from '@/platform/storage';
import { ErrorBoundary } from './ErrorBoundary';

jest.mock('@/platform/restartApp', () => ({ restartApp: jest.fn() }));

/**
 * Read at each render, so a case can mend the screen before it is rendered again.
 */
let broken = false;

function Screen() {
  if (broken) throw new Error('secret detail');
  return <Text>the app</Text>;
}

beforeEach(async () => {
  broken = true;
  // React and the fallback both log the error, which would clutter the output.
  jest.spyOn(console, 'error').mockImplementation(() => undefined);
  await storage.remove('@nolto_sy_language');
});

test('an error shows the error screen in the stored language, without its message', async () => {
  // Written before rendering, because the fallback reads storage only once, when it mounts.
  await storage.write('@nolto_sy_language', 'en');
  await render(
    <ErrorBoundary>
      <Screen />
    </ErrorBoundary>,
  );
  expect(await screen.findByText('Something went wrong')).toBeTruthy();
  expect(screen.getByText('Please reload the app to continue.')).toBeTruthy();
  expect(screen.queryByText(/secret detail/)).toBeNull();
});

test('when the app cannot restart, the screens are rendered again', async () => {
  // The failed restart is what makes the fallback call `resetError`.
  jest.mocked(restartApp).mockRejectedValue(new Error('no restart'));
  await render(
    <ErrorBoundary>
      <Screen />
    </ErrorBoundary>,
  );

  await fireEvent.press(screen.getByRole('button'));
  // The screen still throws, so the boundary catches it again.
  expect(screen.getByRole('button')).toBeTruthy();

  broken = false;
  await fireEvent.press(screen.getByRole('button'));
  expect(await screen.findByText('the app')).toBeTruthy();
});

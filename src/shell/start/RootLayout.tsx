import { onlineManager } from '@tanstack/react-query';
import { useEffect, useState } from 'react';
import { AppState, StyleSheet, View } from 'react-native';
import { useAppFonts } from '@/platform/fonts';
import { network } from '@/platform/network';
import { splash } from '@/platform/splash';
import { GlobalLaunchScreen } from '@/ui/launch/LaunchCovers';
import { LaunchCoverContext } from '@/ui/launch/launchCover';
import '@/ui/icons/silentIcons';
import { startReleaseCheck } from '../release/releaseCheck';
import { bindNativeQueryFocus } from './bindNativeQueryFocus';
import { ErrorFallback } from './ErrorFallback';
import { launchView } from './launchView';

const COVER_TIME = 1800;
const FONT_WAIT = 3500;
/** Milliseconds until the launch cover has been drawn. Loading the app's code earlier would delay it. */
const COVER_DRAWN = 50;

splash.keep();

// Most of the app's code is loaded behind the launch cover, so that the cover appears at once and no extra time is
// lost.
const loadApp = (): typeof import('./AppProviders') => require('./AppProviders');

/**
 * The root of the app: loads fonts and code behind the launch cover, then shows the app. It stays mounted as long as
 * the app runs.
 */
export function RootLayout() {
  const { loaded: fontsLoaded, error: fontError } = useAppFonts();
  const coverSeen = useElapsed(COVER_TIME);
  const fontWaitOver = useElapsed(FONT_WAIT);
  const coverDrawn = useElapsed(COVER_DRAWN);

  useEffect(() => bindNativeQueryFocus(AppState), []);
  useEffect(() => network.onChange((isConnected) => onlineManager.setOnline(isConnected)), []);

  useEffect(startReleaseCheck, []);

  useEffect(() => {
    if (coverDrawn) loadApp();
  }, [coverDrawn]);

  useEffect(() => {
    if (fontsLoaded || fontError || fontWaitOver) splash.hide();
  }, [fontsLoaded, fontError, fontWaitOver]);

  const view = launchView({ fontsLoaded, fontError, fontWaitOver, coverSeen });
  if (view === 'failure') return <ErrorFallback error={fontError} resetError={stay} />;
  const isCovered = view !== 'app';
  return (
    <LaunchCoverContext value={isCovered}>
      {view !== 'cover' && coverDrawn && (
        // Android drops a view that draws nothing, and with it would take the whole app out of the window and back.
        <View aria-hidden={isCovered} collapsable={false} style={styles.fill}>
          <App />
        </View>
      )}
      {isCovered && <GlobalLaunchScreen />}
    </LaunchCoverContext>
  );
}

function App() {
  const { AppProviders } = loadApp();
  return <AppProviders />;
}

/** Does nothing: without its fonts the app cannot be drawn, so the error screen stays until the app is restarted. */
function stay() {}

function useElapsed(milliseconds: number): boolean {
  const [elapsed, setElapsed] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setElapsed(true), milliseconds);
    return () => clearTimeout(timer);
  }, [milliseconds]);
  return elapsed;
}

const styles = StyleSheet.create({ fill: { flex: 1 } });

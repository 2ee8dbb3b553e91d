import { onlineManager } from '@tanstack/react-query';
import { useEffect, useState } from 'react';
import { AppState, StyleSheet, View } from 'react-native';
import { useAppFonts } from '@/platform/fonts';
import { network } from '@/platform/network';
import { splash } from '@/platform/splash';
import { GlobalLaunchScreen } from '@/ui/launch/LaunchCovers';
import { LaunchCoverContext } from '@/ui/launch/launchCover';
import { askAhead } from '../release/releaseCheck';
import { bindNativeQueryFocus } from './bindNativeQueryFocus';
import { ErrorFallback } from './ErrorFallback';
import { launchView } from './launchView';

const COVER_TIME = 1800;
const FONT_WAIT = 3500;
/** Until then the cover has had its first frame, which reading the app's code would hold up. */
const COVER_DRAWN = 50;

splash.keep();

// Most of the app's code is read behind the cover, in time that the cover lasts anyway, and not before it.
const loadApp = (): typeof import('./AppProviders') => require('./AppProviders');

/** Everything between the entry and the first screen. Stays mounted for the life of the app. */
export function RootLayout() {
  const { loaded: fontsLoaded, error: fontError } = useAppFonts();
  const coverSeen = useElapsed(COVER_TIME);
  const fontWaitOver = useElapsed(FONT_WAIT);
  const coverDrawn = useElapsed(COVER_DRAWN);

  useEffect(() => bindNativeQueryFocus(AppState), []);
  useEffect(() => network.onChange((isConnected) => onlineManager.setOnline(isConnected)), []);

  useEffect(askAhead, []);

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
        <View aria-hidden={isCovered} style={styles.fill}>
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

/** Without its fonts the app cannot be drawn: the only way on is to load it again. */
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

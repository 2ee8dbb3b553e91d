export type LaunchState = {
  fontsLoaded: boolean;
  fontError: Error | null;
  /** Whether the app has waited long enough for its fonts and starts without them. */
  fontWaitOver: boolean;
  /** Whether the launch cover has been shown for its shortest time, so that it does not flash up. */
  coverSeen: boolean;
};

/**
 * What the app shows while it starts. Behind the cover ("covered app") it already loads its language, asks the server
 * and draws the first screen.
 */
type LaunchView = 'failure' | 'cover' | 'covered app' | 'app';

export function launchView({ fontsLoaded, fontError, fontWaitOver, coverSeen }: LaunchState): LaunchView {
  if (fontError) return 'failure';
  // Text that is drawn before its font has loaded keeps the wrong font.
  if (!fontsLoaded && !fontWaitOver) return 'cover';
  return coverSeen ? 'app' : 'covered app';
}

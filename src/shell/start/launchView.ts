export type LaunchState = {
  fontsLoaded: boolean;
  fontError: Error | null;
  /** The app is not held back by its fonts any longer. */
  fontWaitOver: boolean;
  /** The cover has shown long enough to be seen and not to flash by. */
  coverSeen: boolean;
};

/** Behind the cover the app already starts: it settles its language, asks the server and reads the home. */
type LaunchView = 'failure' | 'cover' | 'covered app' | 'app';

export function launchView({ fontsLoaded, fontError, fontWaitOver, coverSeen }: LaunchState): LaunchView {
  if (fontError) return 'failure';
  // A text that is drawn before its font is there keeps the wrong one.
  if (!fontsLoaded && !fontWaitOver) return 'cover';
  return coverSeen ? 'app' : 'covered app';
}

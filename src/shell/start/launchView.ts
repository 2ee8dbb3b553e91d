export type LaunchState = {
  fontsLoaded: boolean;
  fontError: Error | null;
  /** The app is not held back by its fonts any longer. */
  fontWaitOver: boolean;
  /** The cover has shown long enough to be seen and not to flash by. */
  coverSeen: boolean;
};

export type LaunchView = 'failure' | 'cover' | 'app';

export function launchView({ fontsLoaded, fontError, fontWaitOver, coverSeen }: LaunchState): LaunchView {
  if (fontError) return 'failure';
  const fontsSettled = fontsLoaded || fontWaitOver;
  return coverSeen && fontsSettled ? 'app' : 'cover';
}

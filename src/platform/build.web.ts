// With its extension, since './build' is this file in a browser.
import { build as settings } from './build.ts';

const servesItself = settings.appEnv === 'development' && !process.env.EXPO_PUBLIC_API_BASE_URL;

export const build: typeof settings = {
  ...settings,
  /** A development build without a server address asks the address that it was loaded from. */
  apiBaseUrl: servesItself ? window.location.origin : settings.apiBaseUrl,
  liveTrackingMapConfigured: true,
};

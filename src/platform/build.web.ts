// With its extension, because './build' means this file in a browser build.
import { build as settings } from './build.ts';

const servesItself = settings.appEnv === 'development' && !process.env.EXPO_PUBLIC_API_BASE_URL;

export const build: typeof settings = {
  ...settings,
  /** A development build without a server address uses the server that it was loaded from. */
  apiBaseUrl: servesItself ? window.location.origin : settings.apiBaseUrl,
  liveTrackingMapConfigured: true,
};

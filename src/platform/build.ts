const apiOrigin = process.env.EXPO_PUBLIC_API_ORIGIN || 'https://api.devid.example';

/**
 * Settings that are fixed when the app is built. Expo writes the values of `EXPO_PUBLIC_` variables into the bundle.
 */
export const build = {
  /** "development" also accepts a server on this machine. Every other value is a build for users. */
  appEnv: process.env.EXPO_PUBLIC_APP_ENV || 'production',
  publicOrigin: process.env.EXPO_PUBLIC_SITE_ORIGIN || 'https://devid.example',
  appOrigin: process.env.EXPO_PUBLIC_APP_ORIGIN || 'https://app.devid.example',
  apiOrigin,
  apiBaseUrl: process.env.EXPO_PUBLIC_API_BASE_URL || apiOrigin,
  /** The publisher of the national place directory. */
  placeDataOrigin: process.env.EXPO_PUBLIC_PLACE_DATA_ORIGIN || 'https://data.humdata.org',
  /** Map tiles, as an address with {z}, {x} and {y}, and the credit that their publisher asks for. */
  mapPictures: {
    url: process.env.EXPO_PUBLIC_MAP_PICTURES_URL || '',
    credit: process.env.EXPO_PUBLIC_MAP_PICTURES_CREDIT || '',
  },
  /** Android ends an app that opens a map without a key, so maps are replaced by a notice then. */
  liveTrackingMapConfigured: Boolean(process.env.EXPO_PUBLIC_GOOGLE_MAPS_KEY),
  /** Public pages with the legal texts. An empty address is not linked. */
  legalPages: {
    center: process.env.EXPO_PUBLIC_LEGAL_CENTER_URL || '',
    privacy: process.env.EXPO_PUBLIC_PRIVACY_URL || '',
    terms: process.env.EXPO_PUBLIC_TERMS_URL || '',
    about: process.env.EXPO_PUBLIC_ABOUT_URL || '',
    deletion: process.env.EXPO_PUBLIC_ACCOUNT_DELETION_URL || '',
    support: process.env.EXPO_PUBLIC_SUPPORT_URL || '',
  },
};

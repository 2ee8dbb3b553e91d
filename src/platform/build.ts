const apiOrigin = process.env.EXPO_PUBLIC_API_ORIGIN || 'https://api.devid.example';

/** What is fixed when the app is built. Expo writes the values of EXPO_PUBLIC_ names into the bundle. */
export const build = {
  /** "development" also admits a server on this machine; everything else is a build for people. */
  appEnv: process.env.EXPO_PUBLIC_APP_ENV || 'production',
  publicOrigin: process.env.EXPO_PUBLIC_SITE_ORIGIN || 'https://devid.example',
  appOrigin: process.env.EXPO_PUBLIC_APP_ORIGIN || 'https://app.devid.example',
  apiOrigin,
  apiBaseUrl: process.env.EXPO_PUBLIC_API_BASE_URL || apiOrigin,
  /** The publisher of the national place directory. */
  placeDataOrigin: process.env.EXPO_PUBLIC_PLACE_DATA_ORIGIN || 'https://data.humdata.org',
  /** Pictures of the ground below maps, as an address with {z}, {x} and {y}, and whom to thank for them. */
  mapPictures: {
    url: process.env.EXPO_PUBLIC_MAP_PICTURES_URL || '',
    credit: process.env.EXPO_PUBLIC_MAP_PICTURES_CREDIT || '',
  },
  /** A phone's maps close the app when it was built without their key. */
  liveTrackingMapConfigured: Boolean(process.env.EXPO_PUBLIC_GOOGLE_MAPS_KEY),
  /** Public web pages with the app's legal texts; a market without one leaves its setting out. */
  legalPages: {
    center: process.env.EXPO_PUBLIC_LEGAL_CENTER_URL || '',
    privacy: process.env.EXPO_PUBLIC_PRIVACY_URL || '',
    terms: process.env.EXPO_PUBLIC_TERMS_URL || '',
    about: process.env.EXPO_PUBLIC_ABOUT_URL || '',
    deletion: process.env.EXPO_PUBLIC_ACCOUNT_DELETION_URL || '',
    support: process.env.EXPO_PUBLIC_SUPPORT_URL || '',
  },
};

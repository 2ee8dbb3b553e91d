import * as Application from 'expo-application';
import Constants from 'expo-constants';

/** The version that users see. */
export const appVersion = Constants.expoConfig?.version;

/**
 * The number of the installed build, which app stores compare. Browsers have no installed app, so it comes from the
 * configuration.
 */
export const installedVersionCode = Number(Application.nativeBuildVersion ?? Constants.expoConfig?.extra?.versionCode);

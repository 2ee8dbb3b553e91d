import * as Application from 'expo-application';
import Constants from 'expo-constants';

/** The version that people see, as the app's configuration names it. */
export const appVersion = Constants.expoConfig?.version;

/** What tells one build from the next in the store. A browser has no installed app and goes by the configuration. */
export const installedVersionCode = Number(Application.nativeBuildVersion ?? Constants.expoConfig?.extra?.versionCode);

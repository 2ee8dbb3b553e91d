import Constants from 'expo-constants';

/** The version that people see, as the app's configuration names it. */
export const appVersion = Constants.expoConfig?.version;

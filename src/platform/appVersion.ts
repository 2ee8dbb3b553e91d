import Constants from 'expo-constants';

/** The version that people see, as the app's configuration names it. */
export const appVersion: string = Constants.expoConfig?.version || '1.0.2';

import * as SplashScreen from 'expo-splash-screen';

const ignore = () => undefined;

/** The picture that the system shows from the tap on the app's icon until the app has something to show. */
export const splash = {
  keep: (): void => void SplashScreen.preventAutoHideAsync().catch(ignore),
  hide: (): void => void SplashScreen.hideAsync().catch(ignore),
};

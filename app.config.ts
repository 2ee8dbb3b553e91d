import { existsSync } from 'node:fs';
import { join } from 'node:path';
import type { ConfigContext, ExpoConfig } from 'expo/config';

type Plugins = NonNullable<ExpoConfig['plugins']>;

/** The project's own credentials for push messages. A build without them works, but gets none. */
const PUSH_CREDENTIALS = './google-services.json';

export default function configure({ config }: ConfigContext): Partial<ExpoConfig> {
  const maps: Plugins[number] = [
    'react-native-maps',
    { androidGoogleMapsApiKey: process.env.EXPO_PUBLIC_GOOGLE_MAPS_KEY },
  ];
  const plugins = [...(config.plugins ?? []), maps];
  const hasPush = existsSync(join(__dirname, PUSH_CREDENTIALS));
  return {
    ...config,
    android: { ...config.android, ...(hasPush && { googleServicesFile: PUSH_CREDENTIALS }) },
    extra: { ...config.extra, devidAndroidPushConfigured: hasPush, versionCode: config.android?.versionCode },
    plugins: process.env.GALLERY ? plugins.map(showGallery) : plugins,
  };
}

/** `npm run gallery` shows the shared parts of the interface: the same build, with other screens as its root. */
function showGallery(plugin: Plugins[number]): Plugins[number] {
  const isRouter = Array.isArray(plugin) && plugin[0] === 'expo-router';
  return isRouter ? ['expo-router', { root: 'gallery/routes' }] : plugin;
}

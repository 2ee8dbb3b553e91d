import type { ConfigContext, ExpoConfig } from 'expo/config';

type Plugins = NonNullable<ExpoConfig['plugins']>;

export default function configure({ config }: ConfigContext): Partial<ExpoConfig> {
  const maps: Plugins[number] = [
    'react-native-maps',
    { androidGoogleMapsApiKey: process.env.EXPO_PUBLIC_GOOGLE_MAPS_KEY },
  ];
  const plugins = [...(config.plugins ?? []), maps];
  return { ...config, plugins: process.env.GALLERY ? plugins.map(showGallery) : plugins };
}

/** `npm run gallery` shows the shared parts of the interface: the same build, with other screens as its root. */
function showGallery(plugin: Plugins[number]): Plugins[number] {
  const isRouter = Array.isArray(plugin) && plugin[0] === 'expo-router';
  return isRouter ? ['expo-router', { root: 'gallery/routes' }] : plugin;
}

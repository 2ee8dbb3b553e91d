import type { ConfigContext, ExpoConfig } from 'expo/config';

/** `npm run gallery` shows the shared parts of the interface: the same build, with other screens as its root. */
export default function configure({ config }: ConfigContext): Partial<ExpoConfig> {
  if (!process.env.GALLERY) return config;
  const plugins = config.plugins?.map((plugin) =>
    Array.isArray(plugin) && plugin[0] === 'expo-router'
      ? (['expo-router', { root: 'gallery/routes' }] as [string, object])
      : plugin,
  );
  return { ...config, plugins };
}

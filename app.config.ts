import { existsSync } from 'node:fs';
import { join } from 'node:path';
import type { ConfigContext, ExpoConfig } from 'expo/config';
import { AndroidConfig, withAndroidManifest, withAppBuildGradle, withMainActivity } from 'expo/config-plugins';

type Plugins = NonNullable<ExpoConfig['plugins']>;

/** The project's own credentials for push messages. A build for development works without them, but gets none. */
const PUSH_CREDENTIALS = './google-services.json';

export default function configure({ config }: ConfigContext): Partial<ExpoConfig> {
  const maps: Plugins[number] = [
    'react-native-maps',
    { androidGoogleMapsApiKey: process.env.EXPO_PUBLIC_GOOGLE_MAPS_KEY },
  ];
  const plugins = [...(config.plugins ?? []), maps];
  const hasPush = existsSync(join(__dirname, PUSH_CREDENTIALS));
  const app = withReleaseSigning({
    ...config,
    android: { ...config.android, ...(hasPush && { googleServicesFile: PUSH_CREDENTIALS }) },
    extra: { ...config.extra, devidAndroidPushConfigured: hasPush, versionCode: config.android?.versionCode },
    plugins: process.env.GALLERY ? plugins.map(showGallery) : plugins,
  });
  return withNewestIntent(withOwnManifest(app));
}

/** Lets `scripts/signing.gradle` take part in the build of the native project, which Expo writes anew each time. */
function withReleaseSigning(config: ExpoConfig): ExpoConfig {
  const line = "apply from: '../../scripts/signing.gradle'\n";
  return withAppBuildGradle(config, (build) => {
    if (!build.modResults.contents.includes(line)) build.modResults.contents += `\n${line}`;
    return build;
  });
}

/** Adds to the manifest what Expo has no setting for. */
function withOwnManifest(config: ExpoConfig): ExpoConfig {
  return withAndroidManifest(config, (file) => {
    // The app store would hide the app from tablets without a back camera, and from phones without autofocus.
    file.modResults.manifest['uses-feature'] = ['android.hardware.camera', 'android.hardware.camera.autofocus'].map(
      (name) => ({ $: { 'android:name': name, 'android:required': 'false' } }),
    );
    // React Native lays out all texts anew for another font size. Android would restart the screen, and what was typed
    // would be gone.
    const { $: activity } = AndroidConfig.Manifest.getMainActivityOrThrow(file.modResults);
    const changes = new Set(activity['android:configChanges']?.split('|')).add('fontScale');
    activity['android:configChanges'] = [...changes].join('|');
    return file;
  });
}

/**
 * Android gives a screen that it restores the message or link that opened it first, perhaps this morning. Only one that
 * has been tapped since may open something.
 */
function withNewestIntent(config: ExpoConfig): ExpoConfig {
  const start = '    super.onCreate(null)\n  }\n';
  const change = `    if (savedInstanceState != null) intent = android.content.Intent()
${start}
  override fun onNewIntent(intent: android.content.Intent) {
    setIntent(intent)
    super.onNewIntent(intent)
  }
`;
  return withMainActivity(config, (activity) => {
    const { contents } = activity.modResults;
    if (!contents.includes(change)) activity.modResults.contents = contents.replace(start, change);
    return activity;
  });
}

/** `npm run gallery` shows the shared parts of the interface: the same build, with other screens as its root. */
function showGallery(plugin: Plugins[number]): Plugins[number] {
  const isRouter = Array.isArray(plugin) && plugin[0] === 'expo-router';
  return isRouter ? ['expo-router', { root: 'gallery/routes' }] : plugin;
}

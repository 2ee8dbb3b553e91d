/*
 * Draws two full-screen covers for the time before the app can be used, each a picture that fades
 * in over a dark background. The cover for a role looks up its picture by the role's name and
 * falls back to the bare background when there is none.
 */
import { Image, type ImageSourcePropType, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { FadeIn } from '@/platform/FadeIn';
import { StatusBar } from '@/platform/StatusBar';

const launchPoster: ImageSourcePropType = require('../../../assets/branding/devid/launch-poster.png');

/**
 * The bundler resolves images at build time, so each require needs a literal path and a path built
 * from the role would not work.
 */
const roleArtwork = new Map<string, ImageSourcePropType>([
  ['customer', require('../../../assets/branding/devid/roles/customer.png')],
  ['driver', require('../../../assets/branding/devid/roles/driver.png')],
  ['merchant', require('../../../assets/branding/devid/roles/merchant.png')],
  ['tenant', require('../../../assets/branding/devid/roles/tenant.png')],
  ['support', require('../../../assets/branding/devid/roles/support.png')],
  ['superadmin', launchPoster],
]);

/** Covers the screen while the app is busy and the user's role is not known. */
export function GlobalLaunchScreen() {
  // The view is a single element for screen readers, which announce its label instead of the
  // picture.
  return (
    <View style={styles.screen} accessible accessibilityLabel="NOLTO Devid application loading">
      <StatusBar hidden />
      <FadeIn duration={180}>
        <Image source={launchPoster} style={styles.artwork} resizeMode="cover" fadeDuration={0} />
      </FadeIn>
    </View>
  );
}

/** Covers the screen while the workspace of a role loads. */
export function RoleLaunchScreen({ role }: { role: string }) {
  const insets = useSafeAreaInsets();
  const artwork = roleArtwork.get(role);

  // The label names the role even if no artwork is found. With fadeDuration 0, Android's own image
  // fade does not run on top of FadeIn.
  return (
    <View style={styles.screen} accessible accessibilityLabel={`NOLTO Devid ${role} application loading`}>
      <StatusBar style="light" />
      <FadeIn duration={220}>
        <View style={[styles.artwork, { paddingTop: insets.top, paddingBottom: insets.bottom }]}>
          {artwork && <Image source={artwork} style={styles.artwork} resizeMode="contain" fadeDuration={0} />}
        </View>
      </FadeIn>
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { ...StyleSheet.absoluteFill, backgroundColor: '#001334' },
  artwork: { width: '100%', height: '100%' },
});

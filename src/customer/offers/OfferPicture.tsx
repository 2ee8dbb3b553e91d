/*
 * Shows an offer's picture across the full width, with a tinted icon handed to `Picture` as its
 * fallback.
 */
import Ionicons from '@expo/vector-icons/Ionicons';
import { StyleSheet } from 'react-native';
import type { IconName } from '@/ui/dialogs/premiumDialog';
import { useTheme } from '@/ui/theme/useTheme';
import { Picture } from '@/ui/widgets/Picture';

type OfferPictureProps = { uri: string | undefined; height: number; icon: IconName };

export function OfferPicture({ uri, height, icon }: OfferPictureProps) {
  const { theme } = useTheme();
  return (
    <Picture
      uri={uri}
      fallback={<Ionicons name={icon} size={34} color={theme.tint} />}
      style={[styles.picture, { height, backgroundColor: theme.surfaceSecondary }]}
    />
  );
}

/**
 * The height is not set here because it differs by caller and comes in as a prop.
 */
const styles = StyleSheet.create({ picture: { width: '100%' } });

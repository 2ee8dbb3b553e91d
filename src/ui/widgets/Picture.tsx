import { Image } from 'expo-image';
import type { ReactNode } from 'react';
import { type ImageStyle, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { pictureAddress } from '@/core/environment';
import { useBrokenPicture } from './useBrokenPicture';

type PictureProps = {
  uri: string | null | undefined;
  /**
   * Shown if there is no picture, or if it cannot be loaded. While the picture loads, the background colour of `style`
   * is visible.
   */
  fallback: ReactNode;
  /** Text for screen readers. Without it, they skip the picture as decoration. */
  label?: string;
  /** Has to give the picture a fixed size. */
  style?: StyleProp<ViewStyle & ImageStyle>;
};

/** A picture from the server. Its place has a fixed size, so nothing moves when the picture arrives. */
export function Picture({ uri, fallback, label, style }: PictureProps) {
  const [isBroken, onError] = useBrokenPicture(uri);
  if (!uri || isBroken) return <View style={[styles.frame, style]}>{fallback}</View>;
  return (
    <Image
      source={{ uri: pictureAddress(uri) }}
      recyclingKey={uri}
      contentFit="cover"
      cachePolicy="memory-disk"
      accessible={label !== undefined}
      accessibilityLabel={label}
      onError={onError}
      style={style}
    />
  );
}

const styles = StyleSheet.create({ frame: { alignItems: 'center', justifyContent: 'center', overflow: 'hidden' } });

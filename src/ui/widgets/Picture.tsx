import { Image } from 'expo-image';
import type { ReactNode } from 'react';
import { type ImageStyle, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { useBrokenPicture } from './useBrokenPicture';

type PictureProps = {
  uri: string | null | undefined;
  /** Seen where there is no picture, or where it cannot be loaded. Until one has come, its place has the style's colour. */
  standIn: ReactNode;
  /** What a screen reader says. Without it the picture is mere decoration. */
  label?: string;
  /** Gives the picture its place, which it fills from the start and in full. */
  style?: StyleProp<ViewStyle & ImageStyle>;
};

/** A picture from the server. Whether and when it comes, nothing around it moves. */
export function Picture({ uri, standIn, label, style }: PictureProps) {
  const [isBroken, onError] = useBrokenPicture(uri);
  if (!uri || isBroken) return <View style={[styles.frame, style]}>{standIn}</View>;
  return (
    <Image
      source={{ uri }}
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

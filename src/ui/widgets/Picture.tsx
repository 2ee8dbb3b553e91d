import { Image } from 'expo-image';
import { type ReactNode, useState } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';

type PictureProps = {
  uri: string | null | undefined;
  /** Seen where there is no picture, where it cannot be loaded, and until it has come. */
  standIn: ReactNode;
  /** What a screen reader says. Without it the picture is mere decoration. */
  label?: string;
  /** Gives the picture its place, which it fills from the start and in full. */
  style?: StyleProp<ViewStyle>;
};

/** A picture from the server. Whether and when it comes, nothing around it moves. */
export function Picture({ uri, standIn, label, style }: PictureProps) {
  const [shown, setShown] = useState<string>();
  const [broken, setBroken] = useState<string>();
  return (
    <View style={[styles.frame, style]}>
      {(!uri || uri !== shown) && standIn}
      {uri && uri !== broken ? (
        <Image
          source={{ uri }}
          recyclingKey={uri}
          contentFit="cover"
          cachePolicy="memory-disk"
          accessible={label !== undefined}
          accessibilityLabel={label}
          onDisplay={() => setShown(uri)}
          onError={() => setBroken(uri)}
          style={StyleSheet.absoluteFill}
        />
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({ frame: { alignItems: 'center', justifyContent: 'center', overflow: 'hidden' } });

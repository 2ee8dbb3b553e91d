/*
 * Puts a caption above the parts it is given, with a gap of 10 between them.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Text } from '@/ui/controls/Text';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';

/** A shared part with its name in the code above it. */
export function Sample({ name, children }: { name: string; children: ReactNode }) {
  const { theme } = useTheme();
  return (
    <View style={styles.sample}>
      <Text style={[styles.name, { color: theme.textTertiary }]}>{name}</Text>
      {children}
    </View>
  );
}

/**
 * Captions are names from the code, so they keep to the left and run left to right in Arabic too.
 */
const styles = StyleSheet.create({
  sample: { gap: 10 },
  name: { ...font.medium, fontSize: 11, lineHeight: 16, textAlign: 'left', writingDirection: 'ltr' },
});

/*
 * Draws a title in the colours of the theme, with a short accent bar below it.
 */
import { StyleSheet, type TextProps, View } from 'react-native';
import { Text } from '../controls/Text';
import { font } from '../theme/fonts';
import { useTheme } from '../theme/useTheme';

export function PageTitle({ style, ...text }: TextProps) {
  const { theme } = useTheme();
  // The order decides what a caller can change: `style` may replace the colour, but `styles.title`
  // comes last and keeps its font and size.
  return (
    <View style={styles.block}>
      <Text accessibilityRole="header" {...text} style={[{ color: theme.text }, style, styles.title]} />
      <View style={[styles.accent, { backgroundColor: theme.tint }]} />
    </View>
  );
}

const styles = StyleSheet.create({
  block: { flexShrink: 1, minWidth: 0, gap: 10, marginBottom: 8 },
  title: { ...font.bold, flexShrink: 1, fontSize: 27, lineHeight: 39 },
  accent: { alignSelf: 'flex-start', width: 36, height: 4, borderRadius: 2 },
});

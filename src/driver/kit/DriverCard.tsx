/*
 * Draws a bordered card in the theme's colors and passes other view props through. The caller's
 * `style` comes last, so it wins over the card's own.
 */
import { StyleSheet, View, type ViewProps } from 'react-native';
import { useTheme } from '@/ui/theme/useTheme';
import { driverPresentation } from '@/ui/widgets/pagePresentation';

export function DriverCard({ style, ...view }: ViewProps) {
  const { theme } = useTheme();
  const colors = { backgroundColor: theme.card, borderColor: theme.cardBorder };
  return <View {...view} style={[driverPresentation.card, styles.card, colors, style]} />;
}

const styles = StyleSheet.create({ card: { gap: 14, padding: 16, borderWidth: 1 } });

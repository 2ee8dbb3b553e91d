/*
 * Shows a spinner in the theme's tint while a geography list loads.
 */
import { ActivityIndicator } from 'react-native';
import { useTheme } from '@/ui/theme/useTheme';

export function GeoLoading() {
  const { theme } = useTheme();
  return <ActivityIndicator color={theme.tint} style={{ margin: 20 }} />;
}

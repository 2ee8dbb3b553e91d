import { Stack } from 'expo-router';
import { StatusBar } from '@/platform/StatusBar';
import { useTheme } from '@/ui/theme/useTheme';

export function LegalLayout() {
  const { isDark } = useTheme();
  return (
    <>
      <StatusBar style={isDark ? 'light' : 'dark'} />
      <Stack screenOptions={{ headerShown: false, animation: 'slide_from_right' }} />
    </>
  );
}

/*
 * Stacks the screens around sign-in without headers, sliding in from the right, and gives the
 * status bar the light style when the theme is dark.
 */
import { Stack } from 'expo-router';
import { StatusBar } from '@/platform/StatusBar';
import { useTheme } from '@/ui/theme/useTheme';

export function AuthLayout() {
  const { isDark } = useTheme();

  return (
    <>
      <StatusBar style={isDark ? 'light' : 'dark'} />
      <Stack screenOptions={{ headerShown: false, animation: 'slide_from_right' }}>
        <Stack.Screen name="role-select" />
        <Stack.Screen name="login" />
        <Stack.Screen name="forgot-password" />
        <Stack.Screen name="pending" />
      </Stack>
    </>
  );
}

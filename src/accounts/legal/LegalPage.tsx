import { Stack } from 'expo-router';
import type { ReactNode } from 'react';
import { StatusBar } from '@/platform/StatusBar';
import { Page } from '@/ui/page/Page';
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

/** The page of every legal screen. */
export function LegalPage({ title, children }: { title: string; children: ReactNode }) {
  return <Page title={title}>{children}</Page>;
}

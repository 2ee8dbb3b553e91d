/*
 * Wraps every gallery route in the providers that the shared parts read from, then shows the
 * routes in a stack without headers or animation. Drawing waits twice: for the fonts, and then
 * inside the providers until the language is hydrated.
 */
import { QueryClientProvider } from '@tanstack/react-query';
import { Stack } from 'expo-router';
import { AuthProvider } from '@/core/auth/AuthProvider';
import { queryClient } from '@/core/queryCache';
import { useAppFonts } from '@/platform/fonts';
import { KeyboardProvider } from '@/platform/keyboard';
import { PremiumDialogProvider } from '@/ui/dialogs/PremiumDialogProvider';
import { I18nProvider, useI18n } from '@/ui/language/I18nProvider';
import { ThemePreferenceProvider } from '@/ui/theme/themePreference';

export default function GalleryLayout() {
  const { loaded } = useAppFonts();
  if (!loaded) return null;
  return (
    <QueryClientProvider client={queryClient}>
      <KeyboardProvider>
        <ThemePreferenceProvider>
          <I18nProvider>
            <PremiumDialogProvider>
              <Screens />
            </PremiumDialogProvider>
          </I18nProvider>
        </ThemePreferenceProvider>
      </KeyboardProvider>
    </QueryClientProvider>
  );
}

/**
 * A component of its own, because `useI18n` must run below the `I18nProvider` that `GalleryLayout`
 * renders.
 */
function Screens() {
  const { isHydrated, language } = useI18n();
  // Past this return the language is known, which is why `isLanguageLoaded` can be passed as plain
  // true.
  if (!isHydrated) return null;
  // No user signs in here, but some parts ask for the session.
  return (
    <AuthProvider language={language} isLanguageLoaded>
      <Stack screenOptions={{ headerShown: false, animation: 'none' }} />
    </AuthProvider>
  );
}

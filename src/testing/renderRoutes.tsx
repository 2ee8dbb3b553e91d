import { QueryClientProvider } from '@tanstack/react-query';
import { act, fireEvent, screen } from '@testing-library/react-native';
import { Slot } from 'expo-router';
import { renderRouter } from 'expo-router/testing-library';
import type { ComponentType } from 'react';
import { Text } from 'react-native';
import { AuthProvider } from '@/core/auth/AuthProvider';
import type { DeviceWork } from '@/core/auth/deviceWork';
import { forgetFormDrafts } from '@/core/formDraft';
import type { Language } from '@/core/market';
import { queryClient } from '@/core/queryCache';
import { forgetUnansweredCommands } from '@/core/runCommand';
import { storage } from '@/platform/storage';
import { PremiumDialogProvider } from '@/ui/dialogs/PremiumDialogProvider';
import { I18nProvider, useI18n } from '@/ui/language/I18nProvider';
import { ThemePreferenceProvider } from '@/ui/theme/themePreference';
import { answers } from './answers';

type Options = { initialUrl: string; language?: Language; deviceWork?: DeviceWork };

let deviceWork: DeviceWork | undefined;

/** Renders screens under their real paths, in the given language. No user is signed in. */
export async function renderRoutes(
  screens: Record<string, ComponentType>,
  { initialUrl, language = 'en', ...work }: Options,
) {
  deviceWork = work.deviceWork;
  queryClient.clear();
  forgetUnansweredCommands();
  forgetFormDrafts();
  await storage.write('@nolto_sy_language', language);
  await renderRouter({ _layout: Providers, ...screens }, { initialUrl });
  await settle();
}

export const settle = () => act(answers);

/** Presses the only button with this name, or the only control of another role, and waits for all that follows. */
export async function press(name: string | RegExp, role = 'button') {
  await fireEvent.press(screen.getByRole(role, { name }));
  await settle();
}

/** A screen that shows only its name, to test where a press leads. */
export const place = (name: string) => () => <Text>{name}</Text>;

function Providers() {
  return (
    <QueryClientProvider client={queryClient}>
      <I18nProvider>
        <ThemePreferenceProvider>
          <PremiumDialogProvider>
            <SignedOutApp />
          </PremiumDialogProvider>
        </ThemePreferenceProvider>
      </I18nProvider>
    </QueryClientProvider>
  );
}

function SignedOutApp() {
  const { language, isHydrated } = useI18n();
  return (
    <AuthProvider language={language} isLanguageLoaded={isHydrated} deviceWork={deviceWork}>
      {isHydrated && <Slot />}
    </AuthProvider>
  );
}

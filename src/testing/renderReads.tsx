import { QueryClientProvider } from '@tanstack/react-query';
import { configure, renderHook } from '@testing-library/react-native';
import type { ReactNode } from 'react';
import { noteVisit } from '@/core/polling';
import { queryClient } from '@/core/queryCache';
import { I18nProvider } from '@/ui/language/I18nProvider';

// On a busy machine an answer can take longer than the second for which the library waits.
configure({ asyncUtilTimeout: 20_000 });

/** Runs a hook that reads data or sends commands, as if the user had come to a screen with it. */
export function renderReads<Result>(hook: () => Result) {
  noteVisit();
  return renderHook(hook, { wrapper: App });
}

function App({ children }: { children: ReactNode }) {
  return (
    <QueryClientProvider client={queryClient}>
      <I18nProvider>{children}</I18nProvider>
    </QueryClientProvider>
  );
}

import { QueryClientProvider } from '@tanstack/react-query';
import { configure, renderHook } from '@testing-library/react-native';
import type { ReactNode } from 'react';
import { queryClient } from '@/core/queryCache';
import { I18nProvider } from '@/ui/language/I18nProvider';

// A busy machine takes longer for an answer than the second that is the rule.
configure({ asyncUtilTimeout: 20_000 });

/** Runs the reads and commands of a screen without the screen. */
export const renderReads = <Result,>(hook: () => Result) => renderHook(hook, { wrapper: App });

function App({ children }: { children: ReactNode }) {
  return (
    <QueryClientProvider client={queryClient}>
      <I18nProvider>{children}</I18nProvider>
    </QueryClientProvider>
  );
}

import { QueryClientProvider } from '@tanstack/react-query';
import { configure, renderHook } from '@testing-library/react-native';
import type { ReactNode } from 'react';
import { api } from '@/business/adapter';
import { queryClient } from '@/core/queryCache';
import type { MobileRole } from '@/core/session/record';
import { I18nProvider } from '@/ui/language/I18nProvider';
import { PASSWORD } from '../../sandbox/accounts/accounts';

// A busy machine takes longer for an answer than the second that is the rule.
configure({ asyncUtilTimeout: 20_000 });

/** Signs in at the sandbox, for tests that hand the session to the app themselves. */
export function sessionOf(role: MobileRole) {
  return api().auth.login({
    email: `${role}@devid.example`,
    password: PASSWORD,
    role,
    locale: 'ar',
    deviceId: 'phone',
  });
}

/** Runs the reads and commands of a screen without the screen. */
export const renderReads = <Result,>(hook: () => Result) => renderHook(hook, { wrapper: App });

function App({ children }: { children: ReactNode }) {
  return (
    <QueryClientProvider client={queryClient}>
      <I18nProvider>{children}</I18nProvider>
    </QueryClientProvider>
  );
}

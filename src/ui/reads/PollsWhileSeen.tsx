import { QueryClientContext } from '@tanstack/react-query';
import { useIsFocused } from 'expo-router';
import type { PropsWithChildren } from 'react';
import { queryClient, unseenQueryClient } from '@/core/queryCache';

/** Around each screen of a navigator: one that has been left stays mounted, but no longer polls. */
export function PollsWhileSeen({ children }: PropsWithChildren) {
  return <QueryClientContext value={useIsFocused() ? queryClient : unseenQueryClient}>{children}</QueryClientContext>;
}

import { QueryClientContext } from '@tanstack/react-query';
import { useIsFocused } from 'expo-router';
import type { PropsWithChildren } from 'react';
import { queryClient, unseenQueryClient } from '@/core/queryCache';

/** Wraps each screen of a workspace. A screen that the user has left stays mounted, but stops polling. */
export function PollsWhileSeen({ children }: PropsWithChildren) {
  return <QueryClientContext value={useIsFocused() ? queryClient : unseenQueryClient}>{children}</QueryClientContext>;
}

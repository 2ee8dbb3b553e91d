import { createContext, useContext } from 'react';

/** Whether the launch cover lies over the app. The app already draws its first screens behind it. */
export const LaunchCoverContext = createContext(false);

export function useIsBehindLaunchCover(): boolean {
  return useContext(LaunchCoverContext);
}

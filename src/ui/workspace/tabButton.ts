import { createContext } from 'react';

/** The screen on view has a button in the tab bar, so it needs no way back. */
export const HasTabButtonContext = createContext(false);

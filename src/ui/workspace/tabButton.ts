import { createContext } from 'react';

/** Whether the current screen has a button in the tab bar, and so needs no back button. */
export const HasTabButtonContext = createContext(false);

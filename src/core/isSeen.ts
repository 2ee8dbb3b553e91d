import { createContext } from 'react';

/** Whether the screen around a component is in view. A screen that the user has left stays mounted. */
export const IsSeenContext = createContext(true);

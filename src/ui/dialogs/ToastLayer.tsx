import { createContext, type Dispatch, type SetStateAction, useContext, useId, useLayoutEffect } from 'react';
import type { PremiumToastRequest } from './premiumDialog';
import { ToastLine } from './ToastLine';

type ToastState = {
  toast?: PremiumToastRequest;
  /** Ids of the open modals that can show the toast. The last one is on top. */
  layers: string[];
  setLayers: Dispatch<SetStateAction<string[]>>;
};

export const ToastContext = createContext<ToastState>({ layers: [], setLayers: () => undefined });

/**
 * Shows the toast above a modal, which would cover a toast drawn by the rest of the app. Each modal ends its content
 * with this; only the topmost one shows the toast.
 */
export function ToastLayer() {
  const id = useId();
  const { toast, layers, setLayers } = useContext(ToastContext);

  useLayoutEffect(() => {
    setLayers((open) => [...open, id]);
    return () => setLayers((open) => open.filter((layer) => layer !== id));
  }, [id, setLayers]);

  return toast && layers.at(-1) === id ? <ToastLine toast={toast} /> : null;
}

import { createContext, type Dispatch, type SetStateAction, useContext, useId, useLayoutEffect } from 'react';
import type { PremiumToastRequest } from './premiumDialog';
import { ToastLine } from './ToastLine';

type ToastState = {
  toast?: PremiumToastRequest;
  /** The open modals that can show the toast, the topmost last. */
  layers: string[];
  setLayers: Dispatch<SetStateAction<string[]>>;
};

export const ToastContext = createContext<ToastState>({ layers: [], setLayers: () => undefined });

/**
 * A modal covers what the rest of the app draws, the toast too. Every modal that stays open while toasts are raised
 * has this as the last element of its content; the topmost one shows the toast.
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

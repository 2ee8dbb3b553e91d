import {
  createContext,
  type Dispatch,
  type PropsWithChildren,
  type SetStateAction,
  use,
  useId,
  useLayoutEffect,
} from 'react';
import { useIsBehindLaunchCover } from '../launch/launchCover';
import type { PremiumToastRequest } from './premiumDialog';
import { ToastLine } from './ToastLine';

type ToastState = {
  toast?: PremiumToastRequest;
  /** Ids of the open modals that can show the toast. The last one is on top. */
  layers: string[];
  setLayers: Dispatch<SetStateAction<string[]>>;
};

export const ToastContext = createContext<ToastState>({ layers: [], setLayers: () => undefined });

/** Id of the modal around the component. Empty on a page. */
const LayerContext = createContext('');

/** Whether neither a dialog or a sheet nor the launch cover lies over the component. */
export function useIsUncovered(): boolean {
  const isStarting = useIsBehindLaunchCover();
  const own = use(LayerContext);
  const { layers } = use(ToastContext);
  return !isStarting && layers.indexOf(own) === layers.length - 1;
}

/**
 * Shows the toast above a modal, which would cover a toast drawn by the rest of the app. Each modal wraps its content
 * in this; only the topmost one shows the toast.
 */
export function ToastLayer({ children }: PropsWithChildren) {
  const id = useId();
  const { toast, layers, setLayers } = use(ToastContext);

  useLayoutEffect(() => {
    setLayers((open) => [...open, id]);
    return () => setLayers((open) => open.filter((layer) => layer !== id));
  }, [id, setLayers]);

  return (
    <LayerContext value={id}>
      {children}
      {toast && layers.at(-1) === id && <ToastLine toast={toast} />}
    </LayerContext>
  );
}

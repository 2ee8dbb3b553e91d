import { usePathname } from 'expo-router';
import { type ReactNode, useEffect, useRef, useState } from 'react';
import { useI18n } from '../language/I18nProvider';
import { ModalLayer } from '../widgets/ModalLayer';
import { PressShieldProvider } from '../widgets/PressShield';
import { DialogCard, type DialogCardHandle } from './DialogCard';
import { dialogRequests, type PremiumDialogRequest, type PremiumToastRequest, toastRequests } from './premiumDialog';
import { ToastContext } from './ToastLayer';
import { ToastLine } from './ToastLine';
import { useReduceMotion } from './useReduceMotion';

const TOAST_DURATION = 2800;

/** Mounted once around the app. Shows the dialogs one by one, in the order raised, and the latest toast above them. */
export function PremiumDialogProvider({ children }: { children: ReactNode }) {
  const { language } = useI18n();
  const reduceMotion = useReduceMotion();
  const [dialog, removeDialog] = useDialogQueue();
  const toast = useLatestToast();
  const [layers, setLayers] = useState<string[]>([]);
  const card = useRef<DialogCardHandle>(null);

  return (
    <PressShieldProvider>
      <ToastContext value={{ toast, layers, setLayers }}>
        {children}
        {toast && layers.length === 0 && <ToastLine toast={toast} />}
        {dialog && (
          <ModalLayer
            visible
            language={language}
            onShow={() => card.current?.announce()}
            onRequestClose={() => card.current?.dismiss()}
          >
            <DialogCard
              key={dialog.id}
              ref={card}
              request={dialog}
              reduceMotion={reduceMotion}
              onGone={() => removeDialog(dialog.id)}
            />
          </ModalLayer>
        )}
      </ToastContext>
    </PressShieldProvider>
  );
}

/** The dialog to show. A change of route drops the waiting dialogs of the last screen, except those that outlive it. */
function useDialogQueue() {
  const pathname = usePathname();
  const [seenPathname, setSeenPathname] = useState(pathname);
  const [queue, setQueue] = useState<PremiumDialogRequest[]>([]);

  if (pathname !== seenPathname) {
    setSeenPathname(pathname);
    setQueue(queue.filter(({ options }) => options?.outlivesScreen));
  }

  useEffect(() => dialogRequests.listen((request) => setQueue((waiting) => [...waiting, request])), []);

  // Removed by id and not from the front: an action may end after its dialog was dropped, when another one is shown.
  const remove = (id: number) => setQueue((waiting) => waiting.filter((request) => request.id !== id));
  return [queue[0], remove] as const;
}

function useLatestToast(): PremiumToastRequest | undefined {
  const [toast, setToast] = useState<PremiumToastRequest>();

  useEffect(() => toastRequests.listen(setToast), []);

  useEffect(() => {
    if (!toast) return;
    const timer = setTimeout(() => setToast(undefined), TOAST_DURATION);
    return () => clearTimeout(timer);
  }, [toast]);

  return toast;
}

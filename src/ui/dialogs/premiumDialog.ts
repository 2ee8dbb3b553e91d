import type Ionicons from '@expo/vector-icons/Ionicons';

export type PremiumDialogVariant = 'success' | 'warning' | 'error' | 'destructive' | 'confirmation' | 'info';

export type IconName = keyof typeof Ionicons.glyphMap;

export type PremiumDialogButton = {
  text: string;
  /** A dialog with a "cancel" button can also be left by the backdrop and the back key. */
  style?: 'cancel' | 'destructive';
  /**
   * Terms of a button that spends money or gives up a claim. It can be pressed only after they have been visible
   * for a second.
   */
  agreesTo?: string;
  /** The dialog stays open until the returned promise has settled. */
  onPress?: () => unknown;
};

export type PremiumDialogOptions = {
  variant?: PremiumDialogVariant;
  icon?: IconName;
  /** False: only the buttons close the dialog, not the backdrop or the back key. */
  cancelable?: boolean;
  detail?: string;
  /**
   * A dialog is dropped with the screen that raised it. One that is raised together with a change of route, before or
   * after it, says so here and stands on the new screen.
   */
  outlivesScreen?: boolean;
};

export type PremiumDialogRequest = {
  id: number;
  title: string;
  message?: string;
  buttons?: PremiumDialogButton[];
  options?: PremiumDialogOptions;
};

export type PremiumToastRequest = { id: number; message: string; variant: PremiumDialogVariant };

/** Hands requests to the mounted `PremiumDialogProvider`. Requests raised before it is mounted wait for it. */
function requestQueue<Request>() {
  const listeners = new Set<(request: Request) => void>();
  const pending: Request[] = [];
  return {
    raise(request: Request): void {
      if (listeners.size === 0) pending.push(request);
      for (const listener of listeners) listener(request);
    },
    listen(listener: (request: Request) => void): () => void {
      listeners.add(listener);
      for (const request of pending.splice(0)) listener(request);
      return () => {
        listeners.delete(listener);
      };
    },
  };
}

export const dialogRequests = requestQueue<PremiumDialogRequest>();
export const toastRequests = requestQueue<PremiumToastRequest>();

let requestCounter = 0;

/** Shows a dialog after those already raised. The `onPress` of its buttons tells what the user chose. */
export function premiumAlert(
  title: string,
  message?: string,
  buttons?: PremiumDialogButton[],
  options?: PremiumDialogOptions,
): void {
  requestCounter += 1;
  dialogRequests.raise({ id: requestCounter, title, message, buttons, options });
}

/** Shows a short message at the top of the screen for a moment. */
export function premiumToast(message: string, variant: PremiumDialogVariant = 'success'): void {
  requestCounter += 1;
  toastRequests.raise({ id: requestCounter, message, variant });
}

/** Asks the user to confirm signing out. `onPress` has to sign them out, and `body` says what comes of it. */
export function confirmPremiumLogout(onPress: () => unknown, body = '__PREMIUM_LOGOUT_BODY__'): void {
  premiumAlert(
    '__PREMIUM_LOGOUT_TITLE__',
    body,
    [
      { text: '__PREMIUM_CANCEL__', style: 'cancel' },
      { text: '__PREMIUM_LOGOUT_CONFIRM__', style: 'destructive', onPress },
    ],
    { variant: 'destructive', icon: 'log-out-outline', cancelable: true },
  );
}

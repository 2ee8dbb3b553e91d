import { useIsFocused } from 'expo-router';
import { useEffect, useRef } from 'react';
import { useCustomerSavedLocation } from '@/checkout/addresses.queries';
import { useAuth } from '@/core/auth/AuthProvider';
import type { Language } from '@/core/market';
import { storage } from '@/platform/storage';
import { premiumAlert } from '@/ui/dialogs/premiumDialog';
import { useI18n } from '@/ui/language/I18nProvider';
import { openScreen } from '@/ui/openScreen';
import { addressPromptCopy } from './addressPrompt.copy';

const DISMISSED = '1';

const storageKey = (userId: string) => `nolto.customer.address-prompt-dismissed:${userId}`;

/**
 * Asks a customer without an address for one, once for each start of the app and never again after "Later". The
 * question waits until the home is on view and `isBusy` is false, so that it does not interrupt typing.
 */
export function useAddressPrompt(isBusy: boolean): void {
  const { user } = useAuth();
  const { language } = useI18n();
  const { data: location, isSuccess } = useCustomerSavedLocation();
  const mayAsk = useIsFocused() && !isBusy;
  const askedUser = useRef<string>(undefined);
  const userId = user?.id;
  const isAddressMissing = isSuccess && location.success === true && location.hasValidAddress === false;

  useEffect(() => {
    if (!userId || !isAddressMissing || !mayAsk || askedUser.current === userId) return;
    let isCancelled = false;
    storage.read(storageKey(userId)).then(
      (stored) => {
        if (isCancelled) return;
        askedUser.current = userId;
        if (stored !== DISMISSED) askForAddress(userId, language);
      },
      () => undefined,
    );
    return () => {
      isCancelled = true;
    };
  }, [userId, isAddressMissing, mayAsk, language]);
}

function askForAddress(userId: string, language: Language): void {
  const copy = addressPromptCopy[language];
  premiumAlert(
    copy.title,
    copy.message,
    [
      { text: copy.later, style: 'cancel', onPress: () => storage.write(storageKey(userId), DISMISSED) },
      { text: copy.manually, onPress: () => openScreen('/(customer)/delivery-address') },
      {
        text: copy.useLocation,
        onPress: () => openScreen({ pathname: '/(customer)/delivery-address', params: { useCurrent: '1' } }),
      },
    ],
    { variant: 'confirmation', icon: 'location-outline' },
  );
}

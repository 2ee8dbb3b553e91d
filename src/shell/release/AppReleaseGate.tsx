import { lazy, type PropsWithChildren, Suspense, useEffect } from 'react';
import { BackHandler } from 'react-native';
import { useI18n } from '@/ui/language/I18nProvider';
import { GlobalLaunchScreen } from '@/ui/launch/LaunchCovers';
import { ModalLayer } from '@/ui/widgets/ModalLayer';
import { pollKioskExits } from '../devices/pollKioskExits';
import { useRelease } from './useRelease';

const ReleasePrompt = lazy(async () => {
  const { ReleasePrompt } = await import('./ReleasePrompt');
  return { default: ReleasePrompt };
});

/**
 * Takes a driver off the list for offers, which could be neither accepted nor stopped here. The position goes on being
 * shared with customers who wait for a delivery. After the update, the driver's home begins to report again.
 */
async function stopOffers(): Promise<void> {
  const { stopDriverOnlineBackground } = await import('@/driver/location/availability');
  await stopDriverOnlineBackground();
}

/**
 * Renders its children only when the installed version of the app may run. Offers an optional update above them, and
 * shows a required one in their place.
 */
export function AppReleaseGate({ children }: PropsWithChildren) {
  const { language, isHydrated } = useI18n();
  const { isChecked, policy, isRequired, isOffered, storeError, openStore, putOff } = useRelease();

  useEffect(() => (isRequired ? pollKioskExits() : undefined), [isRequired]);

  useEffect(() => {
    if (isRequired) stopOffers().catch(() => undefined);
  }, [isRequired]);

  useEffect(() => {
    if (!isRequired) return;
    const back = BackHandler.addEventListener('hardwareBackPress', () => true);
    return () => back.remove();
  }, [isRequired]);

  if (!isChecked || !isHydrated) return <GlobalLaunchScreen />;
  const prompt = policy && { policy, language, storeError, onUpdate: openStore };

  if (isRequired && prompt) {
    return (
      <Suspense fallback={<GlobalLaunchScreen />}>
        <ReleasePrompt {...prompt} />
      </Suspense>
    );
  }
  return (
    <>
      {children}
      <ModalLayer visible={isOffered} animationType="fade" language={language} onRequestClose={putOff}>
        <Suspense>{prompt && <ReleasePrompt {...prompt} onLater={putOff} />}</Suspense>
      </ModalLayer>
    </>
  );
}

import { useIsFocused } from 'expo-router';
import type { ReactNode } from 'react';
import { Modal, type ModalProps } from 'react-native';
import type { Language } from '@/core/market';
import { DirectionRoot } from '@/platform/DirectionRoot';
import { ToastLayer } from '../dialogs/ToastLayer';
import { FieldOrder } from '../input/fieldOrder';
import { useIsBehindLaunchCover } from '../launch/launchCover';
import { SteadyLayer } from '../page/SteadyScroll';
import { PressShield, useShieldedLayer } from './PressShield';

type ModalLayerProps = Pick<ModalProps, 'visible' | 'animationType' | 'onShow'> & {
  language: Language;
  /** Called by the phone's back button. */
  onRequestClose: () => void;
  children: ReactNode;
};

/**
 * Base of all sheets and dialogs. A modal is a separate window on Android, so it needs its own layout direction, toast
 * and press shield. The return key moves through its fields only. It is hidden and unmounted while another screen is in
 * front: Android would close it without a word, and the buttons of that screen would wait for it.
 */
export function ModalLayer({ language, children, visible, ...modal }: ModalLayerProps) {
  // A modal would lie over the launch cover, so it waits until the cover has gone.
  const isBehindCover = useIsBehindLaunchCover();
  const isShown = useIsFocused() && !isBehindCover && visible;
  useShieldedLayer(isShown === true);
  return (
    <Modal {...modal} visible={isShown} transparent statusBarTranslucent navigationBarTranslucent>
      <DirectionRoot rightToLeft={language === 'ar'}>
        <ToastLayer>
          <SteadyLayer>
            <FieldOrder>{children}</FieldOrder>
          </SteadyLayer>
        </ToastLayer>
        <PressShield />
      </DirectionRoot>
    </Modal>
  );
}

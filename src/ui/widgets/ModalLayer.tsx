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
  /** The back button of the device. */
  onRequestClose: () => void;
  children: ReactNode;
};

/**
 * The bone of sheets and dialogs. A modal is a root of its own: it takes neither the app's direction nor the toast
 * nor the shield from the screen below, so they are set up here. Its fields are a form of their own, too.
 */
export function ModalLayer({ language, children, visible, ...modal }: ModalLayerProps) {
  // A modal would come up over the cover, so it waits until that has gone.
  const isShown = !useIsBehindLaunchCover() && visible;
  useShieldedLayer(isShown === true);
  return (
    <Modal {...modal} visible={isShown} transparent statusBarTranslucent navigationBarTranslucent>
      <DirectionRoot rightToLeft={language === 'ar'}>
        <SteadyLayer>
          <FieldOrder>{children}</FieldOrder>
        </SteadyLayer>
        <ToastLayer />
        <PressShield />
      </DirectionRoot>
    </Modal>
  );
}

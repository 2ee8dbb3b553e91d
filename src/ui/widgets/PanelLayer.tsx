import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import type { Language } from '@/core/market';
import { KeyboardAvoidingView } from '@/platform/keyboard';
import { ModalLayer } from './ModalLayer';

type PanelLayerProps = {
  visible: boolean;
  language: Language;
  /** Called by the phone's back button. A tap beside the panel does not close it, so that typed text is not lost. */
  onRequestClose: () => void;
  /** Colour around the panel, and its distance from the edges of the screen. */
  scrimStyle: StyleProp<ViewStyle>;
  panelStyle: StyleProp<ViewStyle>;
  children: ReactNode;
};

/** A panel in the middle of a darkened screen. It moves up above the keyboard. */
export function PanelLayer({ visible, language, onRequestClose, scrimStyle, panelStyle, children }: PanelLayerProps) {
  return (
    <ModalLayer visible={visible} animationType="fade" language={language} onRequestClose={onRequestClose}>
      <KeyboardAvoidingView behavior="height" style={[styles.scrim, scrimStyle]}>
        <View aria-modal role="dialog" style={[styles.panel, panelStyle]}>
          {children}
        </View>
      </KeyboardAvoidingView>
    </ModalLayer>
  );
}

const styles = StyleSheet.create({
  scrim: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  panel: { width: '100%', borderRadius: 24, overflow: 'hidden' },
});

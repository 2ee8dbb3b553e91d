import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import type { Language } from '@/core/market';
import { KeyboardAvoidingView } from '@/platform/keyboard';
import { ModalLayer } from './ModalLayer';

type PanelLayerProps = {
  visible: boolean;
  language: Language;
  /** The back button of the device. A tap beside the panel does nothing: what was typed in it is not lost by a slip. */
  onRequestClose: () => void;
  /** The colour around the panel, and how far it stays away from the edges. */
  scrimStyle: StyleProp<ViewStyle>;
  panelStyle: StyleProp<ViewStyle>;
  children: ReactNode;
};

/** A centred panel over a dark screen. It gives way to the keyboard, so that its fields stay in reach. */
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

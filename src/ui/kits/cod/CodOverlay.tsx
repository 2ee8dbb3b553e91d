import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { KeyboardAvoidingView } from '@/platform/keyboard';
import { ModalLayer } from '@/ui/widgets/ModalLayer';
import { useCodUI } from './useCodUI';

type CodOverlayProps = {
  visible: boolean;
  /** The back button of the device. A tap beside the panel does nothing: what was typed in it is not lost by a slip. */
  onRequestClose: () => void;
  /** How far the panel stays away from the edges. */
  margins: ViewStyle;
  panelStyle: StyleProp<ViewStyle>;
  children: ReactNode;
};

/** A centred panel over a dark screen. It gives way to the keyboard, so that its fields stay in reach. */
export function CodOverlay({ visible, onRequestClose, margins, panelStyle, children }: CodOverlayProps) {
  const { palette, language } = useCodUI();
  return (
    <ModalLayer visible={visible} animationType="fade" language={language} onRequestClose={onRequestClose}>
      <KeyboardAvoidingView behavior="height" style={[styles.scrim, margins]}>
        <View aria-modal role="dialog" style={[styles.panel, { backgroundColor: palette.card }, panelStyle]}>
          {children}
        </View>
      </KeyboardAvoidingView>
    </ModalLayer>
  );
}

const styles = StyleSheet.create({
  scrim: { flex: 1, alignItems: 'center', justifyContent: 'center', backgroundColor: '#030B19AA' },
  panel: { width: '100%', borderRadius: 24, overflow: 'hidden' },
});

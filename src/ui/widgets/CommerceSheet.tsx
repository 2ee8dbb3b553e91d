import type { ReactNode } from 'react';
import { Pressable, ScrollView, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { Language } from '@/core/market';
import { KeyboardAvoidingView } from '@/platform/keyboard';
import { commerceRadius, commerceShadows } from '@/ui/theme/commerceTokens';
import { useTheme } from '@/ui/theme/useTheme';
import { ModalLayer } from './ModalLayer';
import { SheetHeader } from './SheetHeader';

type CommerceSheetProps = {
  visible: boolean;
  title: string;
  language: Language;
  /** Asked for by the backdrop, the close button and the back button. The sheet stays until `visible` is false. */
  onClose: () => void;
  children: ReactNode;
  /** Stays in view below the scrolling content. */
  footer?: ReactNode;
};

export function CommerceSheet({ visible, title, language, onClose, children, footer }: CommerceSheetProps) {
  const { theme } = useTheme();
  const insets = useSafeAreaInsets();

  return (
    <ModalLayer visible={visible} animationType="slide" language={language} onRequestClose={onClose}>
      <KeyboardAvoidingView
        behavior="height"
        style={[styles.backdrop, { backgroundColor: theme.overlay, paddingTop: insets.top + 16 }]}
      >
        {/* Screen readers have the close button for this. */}
        <Pressable testID="sheet-backdrop" accessible={false} onPress={onClose} style={StyleSheet.absoluteFill} />
        <View
          accessibilityViewIsModal
          style={[
            styles.sheet,
            commerceShadows.modal,
            { backgroundColor: theme.card, borderColor: theme.border, paddingBottom: Math.max(20, insets.bottom) },
          ]}
        >
          <View style={[styles.handle, { backgroundColor: theme.border }]} />
          <SheetHeader title={title} language={language} onClose={onClose} />
          <ScrollView style={styles.body} contentContainerStyle={styles.content} keyboardShouldPersistTaps="handled">
            {children}
          </ScrollView>
          {footer != null && <View style={[styles.footer, { borderTopColor: theme.border }]}>{footer}</View>}
        </View>
      </KeyboardAvoidingView>
    </ModalLayer>
  );
}

const styles = StyleSheet.create({
  backdrop: { flex: 1, justifyContent: 'flex-end', alignItems: 'center' },
  sheet: {
    width: '100%',
    maxWidth: 620,
    maxHeight: '90%',
    borderWidth: 1,
    borderTopStartRadius: commerceRadius.modal,
    borderTopEndRadius: commerceRadius.modal,
  },
  handle: { alignSelf: 'center', width: 36, height: 4, marginTop: 10, borderRadius: 2 },
  body: { flexShrink: 1 },
  content: { padding: 20, gap: 16 },
  footer: { padding: 20, borderTopWidth: 1 },
});

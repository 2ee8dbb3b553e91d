import Ionicons from '@expo/vector-icons/Ionicons';
import type { ReactNode } from 'react';
import { Modal, Pressable, ScrollView, StyleSheet, Text, View } from 'react-native';
import { KeyboardAvoidingView } from '@/platform/keyboard';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { Language } from '@/core/market';
import { DirectionRoot } from '@/platform/DirectionRoot';
import { ToastLayer } from '@/ui/dialogs/ToastLayer';
import { localeRowDirection, localeText } from '@/ui/locale/locale';
import { commerceRadius, commerceShadows } from '@/ui/theme/commerceTokens';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';

const closeLabel: Record<Language, string> = { ar: 'إغلاق', en: 'Close' };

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
    <Modal
      visible={visible}
      transparent
      animationType="slide"
      statusBarTranslucent
      navigationBarTranslucent
      onRequestClose={onClose}
    >
      <DirectionRoot rightToLeft={language === 'ar'}>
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
            <View
              style={[
                styles.header,
                { flexDirection: localeRowDirection(language), borderBottomColor: theme.cardBorder },
              ]}
            >
              <Text accessibilityRole="header" style={[localeText(language), styles.title, { color: theme.text }]}>
                {title}
              </Text>
              <Pressable
                accessibilityRole="button"
                accessibilityLabel={closeLabel[language]}
                onPress={onClose}
                style={[styles.close, { backgroundColor: theme.surfaceSecondary }]}
              >
                <Ionicons name="close" size={21} color={theme.text} />
              </Pressable>
            </View>
            <ScrollView style={styles.body} contentContainerStyle={styles.content} keyboardShouldPersistTaps="handled">
              {children}
            </ScrollView>
            {footer != null && <View style={[styles.footer, { borderTopColor: theme.border }]}>{footer}</View>}
          </View>
        </KeyboardAvoidingView>
        <ToastLayer />
      </DirectionRoot>
    </Modal>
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
  header: { alignItems: 'center', gap: 12, paddingHorizontal: 20, paddingVertical: 12, borderBottomWidth: 1 },
  title: { flex: 1, ...font.bold, fontSize: 21, lineHeight: 30 },
  close: { width: 44, height: 44, borderRadius: 16, alignItems: 'center', justifyContent: 'center' },
  body: { flexShrink: 1 },
  content: { padding: 20, gap: 16 },
  footer: { padding: 20, borderTopWidth: 1 },
});

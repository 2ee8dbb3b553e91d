/*
 * Slides up a sheet from the bottom edge, with a header, a scrolling body and an optional footer.
 * Every way to close it passes through one function, which does nothing while the sheet is busy.
 * The parent owns the visibility and has to answer `onClose` by setting `visible` to false.
 */
import type { ReactNode } from 'react';
import { Pressable, ScrollView, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { Language } from '@/core/market';
import { KeyboardAvoidingView } from '@/platform/keyboard';
import { commerceRadius, commerceShadows } from '../theme/commerceTokens';
import { useTheme } from '../theme/useTheme';
import { ModalLayer } from './ModalLayer';
import { SheetHeader } from './SheetHeader';

type CommerceSheetProps = {
  visible: boolean;
  /**
   * Shown in the header together with the optional `eyebrow`. `language` goes to both the header
   * and the modal layer.
   */
  title: string;
  eyebrow?: string;
  language: Language;
  /** Asked for by the backdrop, the close button and the back button. The sheet stays until `visible` is false. */
  onClose: () => void;
  /** While a request runs, the sheet cannot be closed. */
  busy?: boolean;
  children: ReactNode;
  /** Stays in view below the scrolling content. */
  footer?: ReactNode;
};

export function CommerceSheet(props: CommerceSheetProps) {
  const { visible, title, eyebrow, language, onClose, busy = false, children, footer } = props;
  const { theme } = useTheme();
  const insets = useSafeAreaInsets();
  // Has to be used instead of `onClose` by everything inside the sheet that closes it, or a
  // running request could be interrupted by a tap.
  const close = () => {
    if (!busy) onClose();
  };

  // The backdrop fills the screen and comes before the sheet, so it lies below it and receives
  // only taps beside the sheet. The padding at the bottom is the larger of 20 and the inset: an
  // inset of 16 gives 20, and one of 34 gives 34. With "handled", a tap on a button in the body
  // works at once while the keyboard is open, instead of only closing the keyboard.
  return (
    <ModalLayer visible={visible} animationType="slide" language={language} onRequestClose={close}>
      <KeyboardAvoidingView
        behavior="height"
        style={[styles.backdrop, { backgroundColor: theme.overlay, paddingTop: insets.top + 16 }]}
      >
        {/* Screen readers have the close button for this. */}
        <Pressable testID="sheet-backdrop" accessible={false} onPress={close} style={StyleSheet.absoluteFill} />
        <View
          accessibilityViewIsModal
          style={[
            styles.sheet,
            commerceShadows.modal,
            { backgroundColor: theme.card, borderColor: theme.border, paddingBottom: Math.max(20, insets.bottom) },
          ]}
        >
          <View style={[styles.handle, { backgroundColor: theme.border }]} />
          <SheetHeader {...{ title, eyebrow, language, busy }} onClose={close} />
          <ScrollView style={styles.body} contentContainerStyle={styles.content} keyboardShouldPersistTaps="handled">
            {children}
          </ScrollView>
          {footer != null && <View style={[styles.footer, { borderTopColor: theme.border }]}>{footer}</View>}
        </View>
      </KeyboardAvoidingView>
    </ModalLayer>
  );
}

/**
 * The sheet takes at most 90% of the height that the padding and the keyboard leave. `body` may
 * shrink, so long content scrolls there and does not push the footer out of view. On wide screens
 * the sheet stops at 620 and is centred by the backdrop.
 */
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

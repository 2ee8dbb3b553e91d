import { useIsFocused } from 'expo-router';
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { KeyboardAvoidingView } from '@/platform/keyboard';
import { useI18n } from '@/ui/language/I18nProvider';
import { useTheme } from '@/ui/theme/useTheme';
import { ModalLayer } from '@/ui/widgets/ModalLayer';
import { SheetHeader } from '@/ui/widgets/SheetHeader';

type FullScreenSheetProps = {
  visible: boolean;
  title: string;
  onClose: () => void;
  /** While a request runs, the sheet cannot be closed. */
  busy?: boolean;
  children: ReactNode;
};

/**
 * For work that needs all the room there is, over the list that it belongs to. Whoever goes elsewhere, such as to the
 * order that a message tells of, finds it again on the way back; what is typed there has to be kept outside of it.
 */
export function FullScreenSheet({ visible, title, onClose, busy = false, children }: FullScreenSheetProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const { top } = useSafeAreaInsets();
  const isFocused = useIsFocused();
  const close = () => {
    if (!busy) onClose();
  };
  return (
    <ModalLayer visible={visible && isFocused} animationType="slide" language={language} onRequestClose={close}>
      <KeyboardAvoidingView behavior="height" style={styles.room}>
        <View style={[styles.room, { paddingTop: top, backgroundColor: theme.background }]}>
          <SheetHeader title={title} language={language} onClose={close} busy={busy} />
          {children}
        </View>
      </KeyboardAvoidingView>
    </ModalLayer>
  );
}

const styles = StyleSheet.create({ room: { flex: 1 } });

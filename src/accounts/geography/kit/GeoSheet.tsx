import type { ReactNode } from 'react';
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { KeyboardAvoidingView } from '@/platform/keyboard';
import { useI18n } from '@/ui/language/I18nProvider';
import { useTheme } from '@/ui/theme/useTheme';
import { ModalLayer } from '@/ui/widgets/ModalLayer';
import { SheetHeader } from '@/ui/widgets/SheetHeader';
import { geoStyles } from './geoStyles';

type GeoSheetProps = {
  visible: boolean;
  title: string;
  onClose: () => void;
  /** While a request runs, the sheet cannot be closed. */
  busy?: boolean;
  children: ReactNode;
};

export function GeoSheet({ visible, title, onClose, busy = false, children }: GeoSheetProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const insets = useSafeAreaInsets();
  const margins = { paddingTop: Math.max(16, insets.top), paddingBottom: Math.max(16, insets.bottom) };

  function requestClose() {
    if (!busy) onClose();
  }

  return (
    <ModalLayer visible={visible} animationType="fade" language={language} onRequestClose={requestClose}>
      <KeyboardAvoidingView behavior="height" style={[geoStyles.overlay, margins]}>
        <View
          role="dialog"
          aria-modal
          style={[geoStyles.sheet, { backgroundColor: theme.card, borderColor: theme.border }]}
        >
          <SheetHeader
            title={title}
            language={language}
            onClose={requestClose}
            busy={busy}
            plain
            titleStyle={geoStyles.title}
            style={{ borderColor: theme.border }}
          />
          {children}
        </View>
      </KeyboardAvoidingView>
    </ModalLayer>
  );
}

import type { ReactNode } from 'react';
import { ScrollView, StyleSheet } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { SheetHeader } from '@/ui/widgets/SheetHeader';
import { CodOverlay } from './CodOverlay';
import { codStyles, useCodUI } from './useCodUI';

type CodSheetProps = {
  title: string;
  onClose: () => void;
  /** While a request runs, the sheet cannot be closed. */
  busy?: boolean;
  visible?: boolean;
  /** As tall as its content. */
  compact?: boolean;
  children: ReactNode;
};

export function CodSheet({ title, onClose, busy = false, visible = true, compact = false, children }: CodSheetProps) {
  const { palette, language } = useCodUI();
  const insets = useSafeAreaInsets();
  const margins = {
    paddingHorizontal: 16,
    paddingTop: Math.max(16, insets.top),
    paddingBottom: Math.max(16, insets.bottom),
  };

  function requestClose() {
    if (!busy) onClose();
  }

  return (
    <CodOverlay
      visible={visible}
      onRequestClose={requestClose}
      margins={margins}
      panelStyle={[styles.panel, !compact && styles.tall, { borderColor: palette.border }]}
    >
      <SheetHeader
        title={title}
        language={language}
        onClose={requestClose}
        busy={busy}
        plain
        titleStyle={codStyles.title}
        style={{ borderColor: palette.border }}
      />
      <ScrollView
        style={compact ? styles.compactBody : styles.body}
        contentContainerStyle={styles.content}
        keyboardShouldPersistTaps="handled"
      >
        {children}
      </ScrollView>
    </CodOverlay>
  );
}

const styles = StyleSheet.create({
  panel: { maxWidth: 840, maxHeight: '90%', borderWidth: 1 },
  tall: { height: '90%' },
  body: { flex: 1 },
  compactBody: { flexGrow: 0, flexShrink: 1 },
  content: { gap: 18, padding: 20 },
});

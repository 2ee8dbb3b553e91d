import type { ReactNode } from 'react';
import { ScrollView, StyleSheet } from 'react-native';
import { PanelSheet } from '../../widgets/PanelSheet';
import { COD_SCRIM, codStyles, useCodUI } from './useCodUI';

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

export function CodSheet({ visible = true, compact = false, children, ...sheet }: CodSheetProps) {
  const { palette, language } = useCodUI();
  return (
    <PanelSheet
      {...sheet}
      visible={visible}
      language={language}
      scrim={COD_SCRIM}
      border={palette.border}
      titleStyle={codStyles.title}
      panelStyle={[styles.panel, !compact && styles.tall, { backgroundColor: palette.card }]}
    >
      <ScrollView
        style={compact ? styles.compactBody : styles.body}
        contentContainerStyle={styles.content}
        keyboardShouldPersistTaps="handled"
      >
        {children}
      </ScrollView>
    </PanelSheet>
  );
}

const styles = StyleSheet.create({
  panel: { maxWidth: 840, maxHeight: '90%' },
  tall: { height: '90%' },
  body: { flex: 1 },
  compactBody: { flexGrow: 0, flexShrink: 1 },
  content: { gap: 18, padding: 20 },
});

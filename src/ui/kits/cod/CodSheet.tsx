import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Sheet } from '../../controls/Sheet';
import { codStyles, useCodUI } from './useCodUI';

type CodSheetProps = {
  title: string;
  onClose: () => void;
  /** While a request runs, the sheet cannot be closed. */
  busy?: boolean;
  visible?: boolean;
  /** Makes the sheet only as tall as its content. */
  compact?: boolean;
  children: ReactNode;
};

export function CodSheet({ visible = true, compact = false, children, ...sheet }: CodSheetProps) {
  const { palette } = useCodUI();
  const colors = { backgroundColor: palette.card, borderColor: palette.border };
  return (
    <Sheet
      {...sheet}
      visible={visible}
      place="middle"
      titleStyle={codStyles.title}
      style={[!compact && styles.tall, colors]}
    >
      <View style={styles.content}>{children}</View>
    </Sheet>
  );
}

const styles = StyleSheet.create({ tall: { height: '90%' }, content: { gap: 18 } });

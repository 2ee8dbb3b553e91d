import { StyleSheet } from 'react-native';
import { Text } from '@/ui/controls/Text';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';

export function TicketLine({ text, quiet = false, copyable }: { text: string; quiet?: boolean; copyable?: boolean }) {
  const { theme } = useTheme();
  return (
    <Text selectable={copyable} style={[styles.text, { color: quiet ? theme.textSecondary : theme.text }]}>
      {text}
    </Text>
  );
}

const styles = StyleSheet.create({ text: { ...font.regular, fontSize: 15, lineHeight: 25 } });

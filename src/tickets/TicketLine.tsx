import { StyleSheet } from 'react-native';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { localeText } from '@/ui/locale/locale';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';

export function TicketLine({ text, quiet = false, copyable }: { text: string; quiet?: boolean; copyable?: boolean }) {
  const { language } = useI18n();
  const { theme } = useTheme();
  return (
    <Text
      selectable={copyable}
      style={[styles.text, localeText(language), { color: quiet ? theme.textSecondary : theme.text }]}
    >
      {text}
    </Text>
  );
}

const styles = StyleSheet.create({ text: { ...font.regular, fontSize: 15, lineHeight: 25 } });

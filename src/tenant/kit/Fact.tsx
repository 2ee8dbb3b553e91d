import { StyleSheet, View } from 'react-native';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { localeText } from '@/ui/locale/locale';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { tenantPresentation } from './tenantPresentation';

type FactProps = { label: string; value: string; note?: string };

/** What is known under one name. Several stand side by side as far as there is room. */
export function Fact({ label, value, note }: FactProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const quiet = [styles.note, localeText(language), { color: theme.textSecondary }];
  return (
    <View style={[tenantPresentation.inset, styles.fact, { backgroundColor: theme.surfaceSecondary }]}>
      <Text style={quiet}>{label}</Text>
      <Text style={[styles.value, localeText(language), { color: theme.text }]}>{value}</Text>
      {note && <Text style={quiet}>{note}</Text>}
    </View>
  );
}

const styles = StyleSheet.create({
  fact: { flexGrow: 1, flexShrink: 1, flexBasis: 135, paddingVertical: 10, paddingHorizontal: 14 },
  note: { ...font.regular, fontSize: 12, lineHeight: 20 },
  value: { ...font.semibold, fontSize: 13, lineHeight: 22 },
});

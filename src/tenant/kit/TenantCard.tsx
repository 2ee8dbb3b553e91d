/*
 * Puts a bordered box in the colours of the theme around its children, with an optional small
 * label above them.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Text } from '@/ui/controls/Text';
import { useI18n } from '@/ui/language/I18nProvider';
import { localeText } from '@/ui/locale/locale';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { tenantPresentation } from './tenantPresentation';

/** One of the settings of a page, or a few that belong together. */
export function TenantCard({ label, children }: { label?: string; children: ReactNode }) {
  const { language } = useI18n();
  const { theme } = useTheme();
  // The card colours come last in the style list and so win over the shared shapes. The label and
  // the children are direct children of the same box, so its gap of 8 separates them alike.
  return (
    <View
      style={[tenantPresentation.inset, styles.card, { backgroundColor: theme.card, borderColor: theme.cardBorder }]}
    >
      {label && <Text style={[styles.label, localeText(language), { color: theme.textSecondary }]}>{label}</Text>}
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  card: { gap: 8, borderWidth: 1 },
  label: { ...font.semibold, fontSize: 13, lineHeight: 21 },
});

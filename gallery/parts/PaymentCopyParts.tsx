/*
 * Lists payment texts as rows with Arabic beside English, one Sample per table. Some tables
 * already hold both languages and are used as they are; the staff status and reason tables are
 * built once, at module load, by asking a label function for each code in both languages. The
 * component takes no language, since each row shows both.
 */
import { StyleSheet, View } from 'react-native';
import type { Language } from '@/core/market';
import { gatewayReason, gatewayStatus } from '@/payments/gatewayLabels';
import {
  customerSections,
  reasonsInArabic,
  recipientSections,
  sections,
  staffStatusesInArabic,
} from '@/payments/gatewayLabels.copy';
import { paymentTexts } from '@/payments/payment.copy';
import { customerStatuses } from '@/payments/paymentStatus';
import { Text } from '@/ui/controls/Text';
import { localeText } from '@/ui/locale/locale';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';
import { Sample } from '../Sample';

/**
 * Partial makes an entry possibly undefined, which is why the rows read texts?.ar and texts?.en.
 */
type Table = Partial<Record<string, Record<Language, string>>>;

const tables: Record<string, Table> = {
  paymentCopy: paymentTexts,
  'gatewayStatus (customer)': customerStatuses,
  gatewayStatus: bothLanguages(staffStatusesInArabic, gatewayStatus),
  gatewayReason: bothLanguages(reasonsInArabic, gatewayReason),
  'gatewaySectionCopy (superadmin)': sections,
  'gatewaySectionCopy (customer)': customerSections,
  'gatewaySectionCopy (recipient)': recipientSections,
};

/** Shows all texts in both languages side by side, to check the translations. */
export function PaymentCopyParts() {
  const { theme } = useTheme();
  return Object.entries(tables).map(([name, table]) => (
    <Sample key={name} name={name}>
      {Object.entries(table).map(([key, texts]) => (
        <View key={key} style={[styles.row, { borderTopColor: theme.border }]}>
          <Text style={[localeText('ar'), styles.text, { color: theme.text }]}>{texts?.ar}</Text>
          <Text style={[localeText('en'), styles.text, { color: theme.text }]}>{texts?.en}</Text>
        </View>
      ))}
    </Sample>
  ));
}

/**
 * Only the keys of codes are used; the texts, Arabic ones included, come from label. A code absent
 * from that object gets no row, even if label knows it. As a function declaration it is hoisted,
 * so tables can call it further up.
 */
function bothLanguages(codes: object, label: (code: string, language: Language) => string): Table {
  return Object.fromEntries(Object.keys(codes).map((code) => [code, { ar: label(code, 'ar'), en: label(code, 'en') }]));
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: 16, paddingTop: 8, borderTopWidth: 1 },
  text: { ...font.regular, flex: 1, fontSize: 13, lineHeight: 21 },
});

/*
 * Shows a card on which a store switches cash on delivery on or off. It keeps no state: the parent
 * passes the current value, hears of a change through `onChange`, and may add a note. Online
 * payment is a line of text here, with nothing to switch.
 */
import { StyleSheet, View } from 'react-native';
import { OnOffSwitch } from '@/ui/controls/Switch';
import { Text } from '@/ui/controls/Text';
import { copyByLanguage } from '@/ui/language/copyTable';
import { useI18n } from '@/ui/language/I18nProvider';
import { font } from '@/ui/theme/fonts';
import { useTheme } from '@/ui/theme/useTheme';

/**
 * The hint promises an effect on new cash orders only, so it has to change if the switch ever
 * touches orders that exist already.
 */
const copy = copyByLanguage({
  title: { ar: 'وسائل الدفع المقبولة', en: 'Accepted payment methods' },
  cash: { ar: 'الدفع نقدًا عند الاستلام', en: 'Cash on delivery' },
  hint: {
    ar: 'عند تعطيله، لن يتمكن العملاء من تأكيد طلبات نقدية جديدة من هذا المتجر.',
    en: 'When disabled, customers cannot confirm new cash orders from this store.',
  },
  accept: { ar: 'قبول الدفع نقدًا عند الاستلام', en: 'Accept cash on delivery' },
  online: { ar: 'الدفع الإلكتروني — قريبًا', en: 'Online payments — Coming soon' },
});

type PaymentAcceptanceProps = {
  /**
   * The parent owns this value. A press merely reports the wished one, so the parent has to pass
   * it back for the card to show it.
   */
  enabled: boolean;
  onChange: (enabled: boolean) => void;
  disabled?: boolean;
  /** Hint below the switch, for example that the change is not saved yet. */
  note?: string;
};

/** Whether a store takes cash. */
export function PaymentAcceptance({ enabled, onChange, disabled, note }: PaymentAcceptanceProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const text = copy[language];
  // The colour depends on the theme and is therefore added while rendering. In a list of styles
  // the later one wins, which is how the note takes this style and still gets the stronger text
  // colour.
  const small = [styles.small, { color: theme.textSecondary }];
  // The live region lets a screen reader announce the note when it appears, without interrupting
  // what is being read.
  return (
    <View style={[styles.card, { backgroundColor: theme.surfaceSecondary, borderColor: theme.border }]}>
      <Text style={[styles.title, { color: theme.text }]}>{text.title}</Text>
      <View style={styles.row}>
        <View style={styles.texts}>
          <Text style={[styles.label, { color: theme.text }]}>{text.cash}</Text>
          <Text style={small}>{text.hint}</Text>
        </View>
        <OnOffSwitch label={text.accept} value={enabled} disabled={disabled} onChange={onChange} />
      </View>
      {note && (
        <Text accessibilityLiveRegion="polite" style={[small, { color: theme.text }]}>
          {note}
        </Text>
      )}
      <Text style={small}>{text.online}</Text>
    </View>
  );
}

/**
 * Only sizes and spacing stand here, as colours come from the theme. The flex on `texts` gives
 * them the width that the switch leaves, so a long hint wraps instead of pushing it aside.
 */
const styles = StyleSheet.create({
  card: { gap: 10, padding: 16, borderWidth: 1, borderRadius: 18 },
  title: { ...font.semibold, fontSize: 15, lineHeight: 24 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 14 },
  texts: { flex: 1 },
  label: { ...font.medium, fontSize: 14, lineHeight: 23 },
  small: { ...font.regular, fontSize: 12, lineHeight: 20 },
});

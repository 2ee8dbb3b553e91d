import { StyleSheet, Text, View } from 'react-native';
import { copyByLanguage } from '@/ui/language/copyTable';
import { useI18n } from '@/ui/language/I18nProvider';
import { useTheme } from '@/ui/theme/useTheme';
import { useShieldedRows } from '@/ui/widgets/PressShield';
import { GeoButton } from './GeoButton';
import { geoStyles } from './geoStyles';

const copy = copyByLanguage({
  previous: { ar: 'السابق', en: 'Previous' },
  next: { ar: 'التالي', en: 'Next' },
});

type GeoPagerProps = {
  /** Kept by the screen, and counted from one. */
  page: number;
  /** Unknown until the first answer. */
  total: number | undefined;
  pageSize: number;
  busy: boolean;
  onPage: (page: number) => void;
};

export function GeoPager({ page, total, pageSize, busy, onPage }: GeoPagerProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const text = copy[language];
  useShieldedRows(String(page));
  const isLast = total === undefined || page * pageSize >= total;
  const position =
    total === undefined ? String(page) : `${page} / ${Math.max(1, Math.ceil(total / pageSize))} · ${total}`;
  return (
    <View style={[geoStyles.row, styles.pager]}>
      <GeoButton label={text.previous} disabled={busy || page <= 1} onPress={() => onPage(page - 1)} />
      <Text accessibilityLiveRegion="polite" style={[geoStyles.body, styles.pages, { color: theme.textSecondary }]}>
        {position}
      </Text>
      <GeoButton label={text.next} disabled={busy || isLast} onPress={() => onPage(page + 1)} />
    </View>
  );
}

const styles = StyleSheet.create({
  pager: { justifyContent: 'space-between' },
  // The numbers read as a fraction, in Arabic too.
  pages: { writingDirection: 'ltr' },
});

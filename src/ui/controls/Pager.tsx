import { StyleSheet, View } from 'react-native';
import { copyByLanguage } from '../language/copyTable';
import { useI18n } from '../language/I18nProvider';
import { font } from '../theme/fonts';
import { useTheme } from '../theme/useTheme';
import { Button } from './Button';
import type { ButtonLook } from './look';
import { Text } from './Text';

const copy = copyByLanguage({
  previous: { ar: 'السابق', en: 'Previous' },
  next: { ar: 'التالي', en: 'Next' },
});

export type PagerProps = {
  /** Kept by the screen, and counted from one. */
  page: number;
  /** Of all pages together. Unknown until the first answer. */
  total: number | undefined;
  pageSize?: number;
  /** The page is on its way. */
  busy?: boolean;
  onPage: (page: number) => unknown;
  /** Where the person is, in other words than the numbers. */
  position?: string;
  look?: ButtonLook;
};

/** The page to show: the list may have become shorter since somebody turned to the one that was wanted. */
export function pageWithin(wanted: number, rows: number, pageSize: number): number {
  return Math.max(1, Math.min(wanted, Math.ceil(rows / pageSize)));
}

/** Turns the pages of a list. The screen shows the rows. */
export function Pager({ page, total, pageSize = 20, busy = false, onPage, position, look }: PagerProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const text = copy[language];
  const isLast = total === undefined || page * pageSize >= total;
  const numbers =
    total === undefined ? String(page) : `${page} / ${Math.max(1, Math.ceil(total / pageSize))} · ${total}`;
  const button = { kind: 'secondary', look, style: styles.button } as const;
  return (
    <View style={styles.row}>
      <Button {...button} label={text.previous} disabled={busy || page <= 1} onPress={() => onPage(page - 1)} />
      <Text
        accessibilityLiveRegion="polite"
        style={[styles.position, !position && styles.numbers, { color: theme.textSecondary }]}
      >
        {position ?? numbers}
      </Text>
      <Button {...button} label={text.next} disabled={busy || isLast} onPress={() => onPage(page + 1)} />
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', justifyContent: 'space-between', gap: 10 },
  button: { minWidth: 96 },
  position: { ...font.medium, flexShrink: 1, fontSize: 14, lineHeight: 22, textAlign: 'center' },
  // They read as a fraction, in Arabic too.
  numbers: { writingDirection: 'ltr' },
});

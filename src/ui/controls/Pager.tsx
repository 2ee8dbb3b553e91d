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
  /** The current page, counted from 1. The screen keeps it. */
  page: number;
  /** Number of rows on all pages together. Undefined until the first answer. */
  total: number | undefined;
  pageSize?: number;
  /** Whether the page is being loaded. */
  busy?: boolean;
  onPage: (page: number) => unknown;
  /** Replaces the page numbers, for example by a date. */
  position?: string;
  look?: ButtonLook;
};

/** The wanted page, or the last one if the list has become too short for it. */
export function pageWithin(wanted: number, rows: number, pageSize: number): number {
  return Math.max(1, Math.min(wanted, Math.ceil(rows / pageSize)));
}

/** Buttons for the previous and the next page, with the page number between them. */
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
  // "2 / 5" has to read from left to right in Arabic too.
  numbers: { writingDirection: 'ltr' },
});

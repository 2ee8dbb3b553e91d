import { createContext, type ReactNode, use, useRef } from 'react';
import { StyleSheet, View, type ViewInstance } from 'react-native';
import { copyByLanguage } from '../language/copyTable';
import { useI18n } from '../language/I18nProvider';
import { type Measurable, SubjectContext, useJumpTo } from '../page/pressGuard';
import { font } from '../theme/fonts';
import { useTheme } from '../theme/useTheme';
import { Button } from './Button';
import type { ButtonLook } from './look';
import { Text } from './Text';

const copy = copyByLanguage({
  previous: { ar: 'السابق', en: 'Previous' },
  next: { ar: 'التالي', en: 'Next' },
});

const PAGE_SIZE = 20;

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

/** Number of pages that a list fills. An empty one has a page, too. */
export const pageCount = (total: number, pageSize: number) => Math.max(1, Math.ceil(total / pageSize));

/**
 * The rows of the wanted page, or of the last one if the list has become too short for it. `start` is the number of
 * rows before them.
 */
export function pageOf<Row>(all: readonly Row[], wanted: number, pageSize = PAGE_SIZE) {
  const page = Math.min(wanted, pageCount(all.length, pageSize));
  const start = (page - 1) * pageSize;
  return { page, start, rows: all.slice(start, start + pageSize) };
}

/** Finds the view with which the list around a `Pager` begins. */
export const ListStartContext = createContext<() => Measurable | null | undefined>(() => undefined);

/** Wraps the rows of a list and the `Pager` below them, so that another page is read from its first row on. */
export function PagedList({ children }: { children: ReactNode }) {
  const mark = useRef<ViewInstance>(null);
  return (
    <ListStartContext value={() => mark.current?.nextElementSibling}>
      <View ref={mark} style={styles.mark} />
      {children}
    </ListStartContext>
  );
}

/**
 * Buttons for the previous and the next page, with the page number between them. They lead to the beginning of the
 * `PagedList` or `ListPage` around them.
 */
export function Pager({ page, total, pageSize = PAGE_SIZE, busy = false, onPage, position, look }: PagerProps) {
  const { language } = useI18n();
  const { theme } = useTheme();
  const text = copy[language];
  const isLast = total === undefined || page * pageSize >= total;
  const numbers = total === undefined ? String(page) : `${page} / ${pageCount(total, pageSize)} · ${total}`;
  const button = { kind: 'secondary', look, style: styles.button } as const;
  const subject = use(SubjectContext);
  const findStart = use(ListStartContext);
  const jumpTo = useJumpTo();

  function turnTo(next: number) {
    const start = findStart();
    if (start) jumpTo(start);
    return onPage(next);
  }

  // On another page "Next" is another button, so that a double tap does not skip a page.
  return (
    <SubjectContext value={`${subject} ${page}`}>
      <View style={styles.row}>
        <Button {...button} label={text.previous} disabled={busy || page <= 1} onPress={() => turnTo(page - 1)} />
        <Text
          accessibilityLiveRegion="polite"
          style={[styles.position, !position && styles.numbers, { color: theme.textSecondary }]}
        >
          {position ?? numbers}
        </Text>
        <Button {...button} label={text.next} disabled={busy || isLast} onPress={() => turnTo(page + 1)} />
      </View>
    </SubjectContext>
  );
}

const styles = StyleSheet.create({
  // Takes no room, also where the views around it have a gap.
  mark: { position: 'absolute' },
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', justifyContent: 'space-between', gap: 10 },
  button: { minWidth: 96 },
  position: { ...font.medium, flexShrink: 1, fontSize: 14, lineHeight: 22, textAlign: 'center' },
  // "2 / 5" has to read from left to right in Arabic too.
  numbers: { writingDirection: 'ltr' },
});
